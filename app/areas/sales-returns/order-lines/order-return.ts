// The lines of shipped orders that are about to be asked back.
import { dotted } from '@/app/controls/card/facts'
import { addNumbers, readNumber, yuan } from '@/contract/money'
import { type OfflineOrderRow, type OrderGoodsLine, REFUND, returnAmount, soldPrice, writeReturnLine } from '@/contract/sales-orders'

/** The shipped tab of the order list, as that holds it. */
interface Handover {
  page_not_pass: string
  list_not_pass: (Omit<OfflineOrderRow, 'goods_info'> & { goods_info?: (OrderGoodsLine & { back_isShow?: boolean })[] })[]
}

export function readHandover(text: string): Handover | undefined {
  try {
    const handed = JSON.parse(text) as Handover
    return Array.isArray(handed.list_not_pass) ? handed : undefined
  } catch {
    return
  }
}

export type WantedReturn = ReturnType<typeof wantedReturns>[number]

export const wantedReturns = ({ list_not_pass }: Handover) =>
  list_not_pass.flatMap(({ goods_info = [], order_sn, customers }) =>
    goods_info
      .filter((line) => line.back_isShow)
      .map((line) => ({
        id: line.id,
        sold: { ...line, zekou: line.zekou ?? '100' },
        order: dotted(customers?.name, order_sn),
        back_number: '0',
        back_price: yuan(soldPrice({ ...line, zekou: line.zekou ?? '100' })),
        pay_id: '',
        pay_way_id: '',
        back_account: '',
        warehouse_id: '' as string | number,
      })),
  )

export const returnable = ({ sold }: WantedReturn) => addNumbers(sold.goods_number, -(sold.back_number ?? 0))

/** In fen. */
export const amountOf = ({ sold, back_number, back_price }: WantedReturn) => returnAmount(sold, back_number, back_price)

/** All that is left of the line, at the price that it was sold for, to where it came from. What was typed stays. */
export function asSold(line: WantedReturn) {
  if (!readNumber(line.back_number)) line.back_number = String(returnable(line))
  line.back_price ||= yuan(soldPrice(line.sold))
  line.pay_id ||= REFUND.setOff
  line.warehouse_id ||= line.sold.wid
}

/** A line without an account has no seventh field. */
export const writeReturns = (lines: WantedReturn[]) =>
  lines
    .map(({ id, back_number: quantity, back_price: price, pay_id: back_type, warehouse_id, pay_way_id: cash_way, back_account: account }) =>
      writeReturnLine({ id, quantity, price, back_type, warehouse_id, cash_way, account }).slice(0, account ? undefined : -1),
    )
    .join(',')
