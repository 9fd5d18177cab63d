// The goods lines of a return bill: read from any of its forms, and counted against what was sold.
import { SETTLED_TYPE } from '@/contract/finance'
import { addNumbers, lineAmount, plainNumber, readNumber, yuan } from '@/contract/money'
import { LINE_FORMATS, type ReturnBillLine } from '@/contract/sales-returns'
import { lessText } from '../books/less-than-paid'
import {
  beyondText,
  claimNewest,
  isDearer,
  type Refund,
  refuseMoreThanPaid,
  type Returned,
  worthBack,
  worthByOrder,
} from '../books/returns'
import { findDocument } from '../books/settlement'
import { type Claim, countBack, soldLine, type SoldLine, soldLinesOf, soldTo } from '../books/sold-lines'
import { shelfOf } from '../books/stock'
import { GoodsItems, Variants } from '../books/tables/goods'
import { GoodsLots, StockRows } from '../books/tables/stock'
import { fewAlike, type Field, records as listOf, refuse, text } from '../core/fields'
import type { Records } from '../core/store'
import { extraUnits } from '../goods/rows'
import { CustomerPrices } from '../goods/tables'
import { FIRST_LINE } from '../sales-orders/tables'
import { type BillLine, BillLines, type ReturnBill, ReturnBills } from './tables'

type SentLine = Partial<Record<keyof ReturnBillLine, string>>
type NewLine = Omit<BillLine, 'id' | 'bill_id'> & { id?: number }

/** The first line tells which of the formats a form writes. */
export const billLines: Field<SentLine[]> = fewAlike(
  (value, name) => {
    const fields = text('商品', { max: 200_000 })(value, name).split(',', 1)[0]!.split('_').length
    return listOf(Object.values(LINE_FORMATS).find(({ length }) => length === fields) ?? LINE_FORMATS.short, '商品')(value, name)
  },
  'id',
  'goods_attr',
)

export const linesOf = (records: Records, bill_id: number | number[]): BillLine[] =>
  records.find(BillLines, { where: { bill_id }, order: ['bill_id', 'id'] })

export const baseQuantity = ({ quantity, unit_ratio }: Pick<BillLine, 'quantity' | 'unit_ratio'>) => addNumbers(quantity * unit_ratio)

/** A line names what was sold on an order, or a part of a repair: those have lower ids. */
const namedSale = (sold_id: number) => ({ type: sold_id < FIRST_LINE ? SETTLED_TYPE.repairOrder : SETTLED_TYPE.order, sold_id })

function readLine(records: Records, sent: SentLine, place: string, customer_id: number, kept?: BillLine): NewLine {
  // The shelf that they were sold from may have gone with its warehouse.
  const sent_id = Number(sent.id) || 0
  const sort = kept || Number(sent.oog_id) ? records.get(Variants, Number(sent.goods_attr) || 0) : undefined
  const row = records.get(StockRows, sort ? shelfOf(records, sent_id, sort.goods_id, sort.goods_attr_id) : sent_id)
  const goods = row && records.get(GoodsItems, row.gid)
  const variant = row && records.get(Variants, row.goods_attr)
  if (!row || !goods || !variant) return refuse(`${place}没有选择商品`)
  const name = `${place}“${goods.goods_name}”`
  const wrong = (what: string) => refuse(`${name}的${what}不正确`)
  const figure = (value: unknown, what: string) => ((readNumber(value) ?? -1) < 0 ? wrong(what) : plainNumber(value))
  const quantity = Number(figure(sent.piece_number, '数量')) || wrong('数量')
  const [price, rate] = [figure(sent.unit_price, '单价'), figure(sent.rate, '折扣')]

  // What a short line has no field for stays as it was.
  const unit_ratio = sent.product_ratio === undefined ? (kept?.unit_ratio ?? 1) : Number(figure(sent.product_ratio || 1, '单位'))
  const sold_id = sent.oog_id === undefined ? (kept?.sold_id ?? 0) : Number(figure(sent.oog_id || 0, '原销售单'))

  const units = [{ unit_name: goods.unit, unit_ratio: 1 }, ...extraUnits(goods, variant)].filter((each) => each.unit_ratio === unit_ratio)
  const named = units.find(({ unit_name }) => unit_name === sent.unit) ?? units[0]
  const unit = kept?.unit_ratio === unit_ratio ? kept.unit : (named?.unit_name ?? wrong('单位'))

  const sold = sold_id ? soldLine(records, namedSale(sold_id)) : undefined
  const order = sold && findDocument(records, 'customer', sold.order)
  // Goods come back as they were sold, even at more than their price.
  if (Number(rate) > 100 && !sold && rate !== kept?.rate) wrong('折扣')
  if (sold && sold.booked.goods_attr !== row.goods_attr) wrong('原销售单')
  if (order && order.party_id !== customer_id) refuse(`${name}不是这个客户买的`)
  const amount = lineAmount(quantity, price, rate)
  if (sold && isDearer({ amount, quantity: baseQuantity({ quantity, unit_ratio }) }, sold))
    refuse(`${name}的退货单价不能高于成交价${yuan(Math.round((sold.amount * unit_ratio) / sold.quantity))}`)

  const lot_id = row.id === sent_id ? Number(sent.lot_number_id) || 0 : 0
  const lot = lot_id ? records.get(GoodsLots, lot_id) : undefined
  if (lot_id && (lot?.goods_attr !== row.goods_attr || lot.wid !== row.wid)) wrong('批号')
  // A long line cannot name a batch that is still to be made.
  const lot_number = lot?.goods_lot_number ?? sent.lot_number ?? (kept && !kept.lot_id ? kept.lot_number : '')

  const paid = records.first(CustomerPrices, { customer_id, goods_attr: row.goods_attr })
  return {
    id: kept?.id,
    stock_id: row.id,
    wid: row.wid,
    goods_id: row.gid,
    goods_name: goods.goods_name,
    goods_thumb: goods.goods_thumb,
    goods_attr: row.goods_attr,
    attr_value: variant.attr_value,
    quantity,
    unit,
    unit_ratio,
    price,
    rate,
    amount,
    note: sent.model ?? '',
    lot_id: sent.lot_number && sent.lot_number === kept?.lot_number ? kept.lot_id : lot_id,
    lot_number,
    sold_id,
    sale_sn: order?.order_sn ?? '',
    // The forms of the opening balances name the sale, or say that there is none.
    old: kept ? kept.old : sent.oog_id !== undefined && !sold_id,
    last_price: paid ? yuan(paid.price) : '',
  }
}

/** Puts the sent lines in the place of the bill's former ones. A stored line is known by its id, or else by its stock row. */
export function storeLines(records: Records, bill_id: number, customer_id: number, sent: SentLine[]): BillLine[] {
  const former = new Set(linesOf(records, bill_id))
  const lines = sent.map((line, at) => {
    const same = ({ id, stock_id }: BillLine) => String(stock_id) === line.id && [undefined, String(id)].includes(line.open_id)
    const kept = [...former].find(same)
    if (kept) former.delete(kept)
    const { id = 0, ...fields } = readLine(records, line, `第${at + 1}行`, customer_id, kept)
    return id ? records.change(BillLines, id, fields)! : records.add(BillLines, { ...fields, bill_id })
  })
  for (const { id } of former) records.remove(BillLines, id)
  return lines
}

/** What a line counts against. Bills of earlier versions knew sales orders alone. */
export const claimsOf = ({ claims, sold_id, ...line }: BillLine): Claim[] =>
  (claims ?? (sold_id ? [{ sold_id, quantity: baseQuantity(line) }] : [])).map((claim) => ({ type: SETTLED_TYPE.order, ...claim }))

/** The base units of a line that are of no known sale. */
export const unsold = (line: BillLine) => addNumbers(baseQuantity(line), ...claimsOf(line).map(({ quantity }) => -quantity))

/** Bills of earlier versions counted against nothing where they named no sale. */
export const isUnclaimed = (line: BillLine) => !line.claims && !line.sold_id

export const beyondOf = (line: BillLine) =>
  beyondText(
    line,
    line.claims?.map(({ quantity }) => quantity),
  )

/** How much less a customer gets back for the goods of these lines than he paid for them, in words. */
export const lessThanPaid = (records: Records, lines: BillLine[]) =>
  lessText(
    lines.map((line) => ({
      amount: line.amount,
      quantity: baseQuantity(line),
      of: claimsOf(line).map((claim) => ({ pieces: claim.quantity, traded: soldLine(records, claim) })),
    })),
    '成交价',
  )

/** The orders whose goods these lines give back, what of each, and by how much rounding makes that more than the lines say. */
function worthOfLines(records: Records, lines: BillLine[]) {
  const claims = lines.flatMap(claimsOf)
  const returned = lines.map((line) => ({
    amount: line.amount,
    quantity: baseQuantity(line),
    isNamed: line.sold_id > 0,
    claims: claimsOf(line).map((claim) => {
      const traded = soldLine(records, claim)
      return { order: traded.order, pieces: claim.quantity, traded }
    }),
  }))
  let rounded = 0
  const of = worthByOrder(returned).map(({ order, asked, isUnnamed, ...part }): Returned => {
    const sold = soldLinesOf(records, order)
    const backOf = ({ id }: SoldLine) => claims.filter(({ type, sold_id }) => type === order.type && sold_id === id)
    const stays = sold.some((line) => addNumbers(line.returned, ...backOf(line).map(({ quantity }) => quantity)) < line.quantity)
    const worth = worthBack(part, sold[0]!.goodsLeft, stays)
    rounded += worth - asked
    return { ...order, worth, isUnnamed }
  })
  return { of, rounded }
}

export function refundOf(records: Records, { order_amount, account_id, cash_back }: ReturnBill, lines: BillLine[]): Refund {
  const { of, rounded } = worthOfLines(records, lines)
  return { amount: rounded - order_amount, account_id, of, cash_back }
}

/** Lines that name their sale cannot bring more money than was paid on it. */
export function refuseUnpaid(records: Records, { account_id }: ReturnBill, lines: BillLine[]) {
  const named = lines.filter((line) => line.sold_id)
  if (account_id) refuseMoreThanPaid(records, 'customer', worthOfLines(records, named).of)
}

/** What a refund makes of the bill's amount, to the fen, is written on its dearest line. */
export function settleFen(records: Records, { id, order_amount }: ReturnBill, lines: BillLine[], { amount }: Refund): BillLine[] {
  const rounded = amount + order_amount
  if (!rounded) return lines
  const [dearest] = [...lines].sort((one, other) => other.amount - one.amount)
  records.change(BillLines, dearest!.id, { amount: dearest!.amount + rounded })
  records.change(ReturnBills, id, { order_amount: -amount })
  return linesOf(records, id)
}

/** Moves a bill's goods between the counts of what was sold, onto one or off one. */
export function countOnSales(records: Records, lines: BillLine[], move: Parameters<typeof countBack>[2]) {
  for (const claim of lines.flatMap(claimsOf)) countBack(records, claim, move)
}

type Written = Pick<ReturnBill, 'customer_id' | 'written_at'>

/** Asks for the goods back. A line that names no sale counts against the newest ones, as far as they still can be returned. */
export function claimSales(records: Records, { customer_id, written_at }: Written, lines: BillLine[]) {
  const ask = (line: BillLine, claims: Claim[]) =>
    countOnSales(records, [records.change(BillLines, line.id, { claims })!], { to: 'returning' })
  for (const line of lines.filter(({ sold_id }) => sold_id)) ask(line, [{ ...namedSale(line.sold_id), quantity: baseQuantity(line) }])
  for (const line of lines.filter(({ sold_id }) => !sold_id)) {
    const traded = (line.old ? [] : soldTo(records, customer_id, line.goods_attr, written_at))
      .filter(({ left }) => left > 0)
      .map((sold) => ({ ...sold, worth: (sold.amount * sold.left) / sold.quantity }))
    const claims = claimNewest({ ...line, quantity: baseQuantity(line) }, traded, '成交价')
    ask(
      line,
      claims.map(({ order, id, pieces }) => ({ type: order.type, sold_id: id, quantity: pieces })),
    )
  }
}

/**
 * What nobody was known to have sold counts once more when the bill is passed: another return may have let go of it since. While one
 * still waits for such goods, nobody knows whether these are the same.
 */
export function claimWhatIsLeft(records: Records, bill: ReturnBill) {
  const { id, customer_id, written_at } = bill
  const beyond = () => linesOf(records, id).filter((line) => !isUnclaimed(line) && unsold(line))
  countOnSales(records, beyond(), { from: 'returning' })
  claimSales(records, bill, beyond())
  const own = linesOf(records, id).flatMap(claimsOf)
  for (const { goods_attr, goods_name } of beyond().filter(({ old }) => !old))
    for (const { order, id: sold_id, returning } of soldTo(records, customer_id, goods_attr, written_at)) {
      const asked = own.filter((claim) => claim.type === order.type && claim.sold_id === sold_id).map(({ quantity }) => -quantity)
      if (addNumbers(returning, ...asked) > 0) refuse(`“${goods_name}”还有别的退货在等待审核，请先处理`)
    }
}
