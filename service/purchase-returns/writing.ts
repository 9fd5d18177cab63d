// Writing a return bill. It is never changed afterwards: finance refuses a wrong one, and the buyer writes another.
import { CHANGE_WISH } from '@/contract/books'
import { wayOfCode } from '@/contract/finance'
import { lineAmount, plainNumber, readNumber, sumOf, yuan } from '@/contract/money'
import { BILL_LINE_FORMATS, type PurchaseReturnBillLine, RETURN_BILL, SUPPLIER_REFUND } from '@/contract/purchase-returns'
import { taxOn } from '@/contract/purchasing'
import { accountFor } from '../books/money'
import { isDearer } from '../books/returns'
import { UNSETTLED } from '../books/settlement'
import { GoodsItems, purchasePrice, Variants } from '../books/tables/goods'
import { Suppliers } from '../books/tables/parties'
import { StockRows } from '../books/tables/stock'
import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import {
  dayAndTime,
  fewAlike,
  type Field,
  file,
  id,
  longText,
  MAX_LIST,
  oneOf,
  records as listOf,
  refuse,
  type SentFile,
  text,
  type Values,
} from '../core/fields'
import { nextNumber } from '../core/numbers'
import type { Records } from '../core/store'
import { baseUnits, returnable } from '../purchasing/lines'
import { PurchaseLines, PurchaseOrders } from '../purchasing/tables'
import { taxRate } from '../purchasing/writing'
import { claimPurchases, refuseHigherTax, refuseTwoTaxes } from './bought'
import { refuseUnpaid } from './road'
import { PurchaseReturnBills, PurchaseReturnLines, type ReturnBill, type ReturnBillLine } from './tables'

/** Lines of different formats may stand on one bill. */
const billLines: Field<PurchaseReturnBillLine[]> = fewAlike(
  (value, name) => {
    // Empty pieces between commas are dropped, so a trailing comma does no harm and an empty text
    // gives an empty list, which addBill refuses in words of its own.
    const lines = longText('商品')(value, name).split(',').filter(Boolean)
    // The limit is checked here for the whole bill, since listOf below sees one line at a time.
    if (lines.length > MAX_LIST) refuse(`商品一次不能超过${MAX_LIST}项`)
    // The number of fields split at "_" picks the format, so two formats must not have the same
    // length. A line with a count that no format has is refused. Each line is read as a list of
    // its own, and flatMap joins these again.
    return lines.flatMap((line) => {
      const format = Object.values(BILL_LINE_FORMATS).find(({ length }) => length === line.split('_').length) ?? refuse('商品格式不对')
      return listOf(format, '商品')(line, name)
    })
  },
  'gid',
  'goods_attr',
)

/**
 * The two oneOf fields may be empty. An empty suppliers_pay_id also helps to tell the form of the
 * opening balances in addBill.
 */
export const billFields = {
  goods_list: billLines,
  suppliers_id: id('供应商'),
  arrears_price: text('欠款金额'),
  tax_rate: taxRate,
  add_time: dayAndTime('开单时间'),
  purchase_note: text('备注'),
  suppliers_pay_id: oneOf(['', '1', '4'], '退货类型'),
  back_type: oneOf(['', '1', '2', '3'], '付款方式'),
  pay_name: text('账户'),
  contract: file,
}

/**
 * Checks one sent line and completes it from the goods, the purchase line and the stock row. The
 * result lacks id and bill_id because the bill is stored later. `at` counts from 0, so messages
 * say at + 1.
 */
function readLine(
  records: Records,
  suppliers_id: number,
  sent: PurchaseReturnBillLine,
  at: number,
): Omit<ReturnBillLine, 'id' | 'bill_id'> {
  const gid = Number(sent.gid) || 0
  // Text that is no number becomes id 0. The specification must belong to the goods sent with it:
  // otherwise goods stays undefined and the line is refused.
  const variant = records.get(Variants, Number(sent.goods_attr) || 0)
  const goods = variant?.goods_id === gid ? records.get(GoodsItems, gid) : undefined
  if (!variant || !goods) return refuse(`第${at + 1}行没有选择商品`)
  const goods_attr = variant.goods_attr_id
  const wrong = (what: string) => refuse(`第${at + 1}行“${goods.goods_name}”${what}`)
  // Unreadable text counts as -1 and is refused like a negative number. Zero passes here, and for
  // the quantity it is caught further down.
  const figure = (typed: string, what: string) => ((readNumber(typed) ?? -1) < 0 ? wrong(`的${what}不正确`) : plainNumber(typed))

  // A line from stock names no purchase; "0" says that the goods are of none, since the company had them when it moved in.
  const old = sent.purchase_id === '0'
  const bought = sent.purchase_id && !old ? records.need(PurchaseLines, Number(sent.purchase_id) || 0, '没有找到要退的采购商品') : undefined
  if (bought && bought.suppliers_id !== suppliers_id) wrong('不是向这个供应商采购的')
  if (bought && bought.goods_attr !== goods_attr) wrong('与采购单上的商品不符')
  if (bought && !bought.arrived.length) wrong('还没有入库')
  // The warehouse sent goes first, then the one where the purchase line first arrived. A sent
  // stock_id sets both aside, and a line with none of the three is refused.
  const wid = Number(sent.wid) || bought?.arrived[0]?.wid
  const place = sent.stock_id === undefined ? { wid: wid ?? wrong('没有选择仓库') } : { id: Number(sent.stock_id) || 0 }
  // Goods and specification stay in the search even when a row id is given, so the id of another
  // item's row finds nothing.
  const row = records.first(StockRows, { goods_attr, gid, ...place }) ?? wrong('在这个仓库没有库存')

  const { unit, unit_ratio } = bought ?? { unit: goods.unit, unit_ratio: 1 }
  const quantity = Number(figure(sent.number, '数量'))
  // Two boxes of twelve are 24 pieces. Zero is refused here, and so is more than 1e9 in base
  // units, such as 100 million boxes of twelve.
  const pieces = baseUnits({ unit_ratio }, quantity)
  if (!pieces || quantity * unit_ratio > 1e9) wrong('的数量不正确')
  // Two broken tiles of a box of three are no 0.67 boxes.
  if (bought && unit_ratio !== 1 && !Number.isInteger(pieces) && quantity !== returnable(bought))
    wrong(`不足一${unit}的，请点“库存”选择，按${goods.unit}退货`)
  // A line without the field s_price takes the purchase price of the goods. An empty s_price was
  // sent all the same, and is checked as it stands.
  const price = figure(sent.s_price ?? yuan(purchasePrice(goods, variant)), '成本')
  const rate = figure(sent.discount, '折扣')
  const amount = lineAmount(quantity, price, rate)
  // The limit compares what one unit comes to after the rate, not the typed price. If 2 boxes were
  // bought for 21600 fen, the message names 108.00.
  if (bought && isDearer({ amount, quantity }, bought))
    wrong(`的退货单价不能高于采购价${yuan(Math.round(bought.amount / bought.quantity))}`)
  return {
    stock_id: row.id,
    wid: row.wid,
    goods_id: gid,
    goods_name: goods.goods_name,
    goods_thumb: goods.goods_thumb,
    goods_attr,
    attr_value: sent.attr_value || variant.attr_value,
    quantity,
    unit,
    unit_ratio,
    price,
    rate,
    amount,
    note: sent.note,
    line_id: bought?.id ?? 0,
    old,
    purchase_sn: bought ? records.need(PurchaseOrders, bought.order_id).order_sn : '',
  }
}

/** Pictures are looked at in the app; a video is handed out as a file. */
const keep = ({ service }: Call, attached: SentFile) =>
  (/\.(jpe?g|png|gif|webp)$/i.test(attached.name) ? service.pictures : service.documents).keep(attached)

/**
 * Reads and checks all lines before it adds the bill, then adds the lines, which need the bill's
 * id. refuseUnpaid comes last because it takes the stored bill and lines.
 */
export function addBill(call: Call, sent: Values<typeof billFields>): ReturnBill {
  const { records, account } = call
  const { suppliers_id, tax_rate, add_time, purchase_note, pay_name } = sent
  const { suppliers_name } = records.need(Suppliers, suppliers_id || refuse('请选择供应商'))
  if (!sent.goods_list.length) refuse('请配置商品')
  const lines = sent.goods_list.map((line, at) => readLine(records, suppliers_id, line, at))
  // The form of the opening balances names stock rows, and no kind of refund.
  const opening = !sent.suppliers_pay_id && sent.goods_list.every(({ stock_id }) => stock_id !== undefined)
  // Opening balances skip the claims on purchases, both tax checks and, at the end, refuseUnpaid.
  if (!opening) {
    claimPurchases(records, { suppliers_id }, lines)
    refuseTwoTaxes(records, lines)
    refuseHigherTax(records, tax_rate, lines)
  }
  const goods_amount = sumOf(lines, (line) => line.amount)
  // Twice the amount must still be a number that readNumber takes: for goods of 600.00 it is
  // 1200.00 that is tried.
  if (readNumber(yuan(2 * goods_amount)) === undefined) refuse('退货金额太大')
  const tax = taxOn(goods_amount, tax_rate)
  const paidBack = Number(sent.suppliers_pay_id) === SUPPLIER_REFUND.paidBack
  // The account is looked up just for money that comes back; otherwise the bill keeps account 0.
  const account_id = paidBack ? accountFor(records, { way: wayOfCode(sent.back_type), name: pay_name }, '请选择收款账号').id : 0

  // UNSETTLED is spread first, so the fields below win over it. The amount is negative, as a
  // return lowers what is owed: goods of 100.00 with 13.00 tax give -113.00. An empty add_time
  // takes the whole present time, and a complete one gains nothing.
  const bill = records.add(PurchaseReturnBills, {
    ...UNSETTLED,
    order_sn: nextNumber(records, 'CT'),
    status: RETURN_BILL.waits,
    opening,
    suppliers_id,
    suppliers_name,
    goods_names: [...new Set(lines.map((line) => line.goods_name))].join(' '),
    user_id: account.user_id,
    user_name: account.user_name,
    // A day alone takes the present hour.
    add_time: add_time + clock.now().slice(add_time.length),
    written_at: clock.now(),
    end_time: '',
    tax_rate,
    tax,
    order_amount: -goods_amount - tax,
    refund: paidBack ? SUPPLIER_REFUND.paidBack : SUPPLIER_REFUND.setOff,
    back_type: Number(sent.back_type),
    pay_name,
    account_id,
    stated_arrears: sent.arrears_price,
    purchase_note,
    contract: sent.contract ? keep(call, sent.contract) : '',
    audit_user: '',
    audit_remarke: '',
    apply_edit: CHANGE_WISH.none,
    apply_note: '',
    shipping_id: 0,
    shipping_name: '',
    invoice_no: '',
  })
  const stored = lines.map((line) => records.add(PurchaseReturnLines, { ...line, bill_id: bill.id }))
  if (!opening) refuseUnpaid(records, bill, stored)
  return bill
}
