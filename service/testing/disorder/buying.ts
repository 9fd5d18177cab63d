// Purchase orders and their returns.
import { isGivenBack } from '@/contract/books'
import { StockRows } from '@/service/books/tables/stock'
import { PurchaseLineReturns, PurchaseReturnBills } from '@/service/purchase-returns/tables'
import { linesOf, returnable } from '@/service/purchasing/lines'
import { PurchaseLines, PurchaseOrders, PurchaseResets } from '@/service/purchasing/tables'
import type { Firm, Steps } from './firm'

export function buying(firm: Firm): Steps {
  const { records, suppliers, warehouses, rows, pick, mostly, some, lines, quantity, price, rate, date, way, payName } = firm
  const order = (...states: number[]) => some(PurchaseOrders, ({ status }) => states.includes(status)).id ?? 0
  const bill = (state: number) => some(PurchaseReturnBills, ({ status }) => status === state).id ?? 0
  /** One that waits to be sent. Few get as far as that, so that one more is passed where there is none. */
  function billToSend() {
    const isThere = ({ stock_id }: { stock_id: number }) => (records.get(StockRows, stock_id)?.goods_number ?? 0) > 12
    const line = records.find(PurchaseLines, { limit: 60 }).find((each) => returnable(each) >= 1 && each.arrived.some(isThere))
    if (!line || bill(1)) return bill(1)
    const ask = (path: string, fields: object) => firm.service.handle(`/api/beginning/${path}`, { app_token: firm.app_token, ...fields })
    const { wid } = line.arrived.find(isThere)!
    const goods_list = [line.goods_id, line.goods_attr, 1, line.rate, '', '', wid, line.price, line.id].join('_')
    const { tax_rate } = records.need(PurchaseOrders, line.order_id)
    ask('beginning_purchase_add', { suppliers_id: line.suppliers_id, goods_list, tax_rate, suppliers_pay_id: '4' })
    ask('beginning_purchase_audit', { id: records.first(PurchaseReturnBills)?.id, status: '1' })
    return bill(1)
  }
  const decision = () => pick('1', '1', '1', '-1')
  const taxRate = () => pick(0, 13, 6.5)

  return {
    'supplier_purchase/add_edit': () => ({
      purchase_id: pick(0, 0, 0, order(0, 1), some(PurchaseOrders, isGivenBack).id ?? 0),
      suppliers_id: pick(...suppliers),
      goods_list: lines(() => {
        const { gid, goods_attr, wid } = pick(...rows)
        const unit = pick(['个', 1], ['箱', 12])
        return [gid, goods_attr, quantity(), rate(), '', '', wid, pick('', 'P1'), price(), mostly(0, 1), ...unit, '', '']
      }),
      order_type: pick(1, 1, 2, 3),
      is_plan: mostly(0, 1),
      tax_rate: taxRate(),
      shipping_fee: pick(0, 2.5),
      add_time: date(),
      ...pick<object>({}, { pay_type: 2 }, { pay_type: 1, pay_way: way(), pay_account: payName() }, { suppliers_pay_id: pick(0, 1, 4) }),
    }),
    'supplier_purchase/del': () => ({ id: pick(0, order(0, 1), some(PurchaseOrders, isGivenBack).id ?? 0) }),
    'finance/purchase_audit': () => ({ id: order(1), status: decision() }),
    'supplier_purchase/confirm_refuse': () => ({ id: pick(order(2), order(2, 3)), refuse_note: '写错了' }),
    'finance/purchase_confirm_refuse': () => ({ id: some(PurchaseResets, ({ status }) => !status).id, status: decision() }),
    'supplier_purchase/instorage': () => {
      const id = order(3)
      const halves = linesOf(records, id).flatMap((line) => [0, 1].map(() => `${line.id}_${pick(...warehouses)}_${line.quantity / 2}`))
      return { id, goods_list: pick('', halves.join()) }
    },
    'finance/instorage_audit': () => ({ id: order(4), status: pick('1', '-1') }),

    'supplier_purchase/back': () => {
      const { id, order_id = 0, quantity: all } = some(PurchaseLines, returnable)
      const refund = records.get(PurchaseOrders, order_id)?.settled ? mostly(1, 5) : mostly(5, 1)
      return { id: order_id, back_list: lines(() => [id, pick(quantity(), 0.333, all), refund, way(), payName()]) }
    },
    'finance/purchase_back_audit': () => ({ id: some(PurchaseLineReturns, ({ status }) => !status).id, status: decision() }),

    'beginning/beginning_purchase_add': () => {
      const { gid, goods_attr, wid, id: stock_id } = pick(...rows)
      const bought = some(PurchaseLines, (line) => line.goods_attr === goods_attr && returnable(line))
      const source = () => pick<unknown[]>([stock_id], [wid, price()], ['', price(), bought.id])
      return {
        suppliers_id: bought.suppliers_id ?? pick(...suppliers),
        goods_list: lines(() => [gid, goods_attr, quantity(), rate(), '', '', ...source()]),
        tax_rate: taxRate(),
        suppliers_pay_id: pick('1', '4', ''),
        back_type: way(),
        pay_name: payName(),
        add_time: date(),
      }
    },
    'beginning/beginning_purchase_audit': () => ({ id: bill(0), status: decision() }),
    'beginning/beginning_purchase_apply': () => ({ id: pick(0, bill(1)), apply_note: '写错了' }),
    'finance/purchase_beginning_apply': () => ({ id: some(PurchaseReturnBills, (each) => each.apply_edit).id, audit_status: decision() }),
    'supplier_purchase/beginning_send_order': () => ({ id: billToSend(), shipping_id: firm.shipping_id, invoice_no: 'SF1' }),
  }
}
