// Goods go into a repair warehouse when their document is passed, and out again when a passed one is removed.
import { DECISION } from '@/contract/books'
import { addNumbers, lineAmount, plainNumber } from '@/contract/money'
import { REPAIR_WAREHOUSE } from '@/contract/warehouses'
import type { Bill } from '../books/bills'
import { receiveStock, unbookStock } from '../books/stock'
import { GoodsItems, Variants } from '../books/tables/goods'
import { Warehouses } from '../books/tables/stock'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { id, number, refuse, text, type Values } from '../core/fields'
import { nextNumber } from '../core/numbers'
import { demand } from '../core/rights'
import type { Records } from '../core/store'
import { amountOf } from '../sales-orders/sale'
import { type StockIn, type StockInLine, StockInLines, StockIns } from './tables'

/**
 * What a client may send for a line. Names, pictures and the variant's text are not taken from it
 * but read from the goods in `readLine`.
 */
export const lineFields = {
  id: id(),
  goods_id: id('商品'),
  unit: text('单位', { max: 20 }),
  goods_number: number('数量'),
  shop_price: number('单价'),
  note: text('备注'),
  goods_attr: id('规格'),
  w_id: id('入库仓库'),
  goods_lot_number: text('批号', { max: 60 }),
  product_ratio: number('换算率'),
  cost_price: number('成本价'),
}
type SentLine = Values<typeof lineFields>

export const stockInOf = (records: Records, order_sn: string) => records.first(StockIns, { order_sn }) ?? refuse('没有找到维修入库单')

/**
 * Sorted by id, so lines come back in the order in which they were added.
 */
export const linesOf = (records: Records, order_id: number | number[]) => records.find(StockInLines, { where: { order_id }, order: ['id'] })

/**
 * Quantity in base units, which is how stock counts: 2 boxes at a ratio of 12 are 24.
 */
export const baseUnits = (line: Pick<StockInLine, 'goods_number' | 'product_ratio'>) => addNumbers(line.goods_number * line.product_ratio)

/**
 * Ties stock movements to the document. Receiving and unbooking must use the same bill, or a
 * removal would not find what was booked.
 */
const billOf = ({ id: order_id, order_sn }: StockIn): Bill => ({ kind: 'repairStockIn', id: order_id, sn: order_sn })

/**
 * Checks one sent line and completes it from the goods. The sent id is dropped because
 * `writeStockIn` decides under which id the line is saved. Messages count from 1, so `at` 0 is the
 * first article.
 */
function readLine(records: Records, { id: _, ...sent }: SentLine, at: number): Omit<StockInLine, 'id' | 'order_id'> {
  const wrong = (what: string) => refuse(`第${at + 1}个商品${what}`)
  const { goods_number = 0, product_ratio = 1, shop_price = 0, cost_price } = sent
  const goods = records.get(GoodsItems, sent.goods_id) ?? wrong('不存在')
  // Searched by variant and goods together, so a variant of other goods is refused.
  const variant = records.first(Variants, { id: sent.goods_attr, goods_id: goods.goods_id }) ?? wrong('的规格不存在')
  if (!records.first(Warehouses, { id: sent.w_id, ismain: REPAIR_WAREHOUSE })) wrong('请选择维修仓库')
  // The base quantity is checked too: 2 pieces at a ratio of 0 would bring nothing into stock.
  if (goods_number <= 0 || baseUnits({ goods_number, product_ratio }) <= 0) wrong('的数量不正确')
  if (shop_price < 0 || (cost_price ?? 0) < 0) wrong('的价格不能小于0')
  // The result is not used. The larger of the two prices stands for both, as the smaller gives no
  // larger amount.
  amountOf([], lineAmount(goods_number, Math.max(shop_price, cost_price ?? 0)))
  // The sent fields come first so that the checked and looked-up values after them win; an empty
  // unit falls back to that of the goods.
  return {
    ...sent,
    goods_name: goods.goods_name,
    goods_sn: goods.goods_sn,
    goods_thumb: goods.goods_thumb,
    goods_attr_value: variant.attr_value,
    unit: sent.unit || goods.unit,
    goods_number,
    product_ratio,
    shop_price: plainNumber(shop_price),
    cost_price: plainNumber(cost_price),
  }
}

/** A change names its document by the lines that it keeps; only where it keeps none, by its number. */
function changed(records: Records, sent: SentLine[], order_sn: string): StockIn | undefined {
  const named = sent.filter((line) => line.id).map((line) => records.need(StockInLines, line.id, '单据已经改过，请重新打开').order_id)
  // The set folds equal ids, so lines of documents 5 and 5 leave one and lines of 5 and 6 leave a
  // second, which is refused. With no kept line and no number nothing is left, and the caller adds
  // a new document.
  const [order_id, other] = new Set(order_sn ? [...named, stockInOf(records, order_sn).id] : named)
  if (other) refuse('商品不属于同一张单据')
  return order_id ? records.need(StockIns, order_id) : undefined
}

/**
 * Saves a new document or replaces the lines of a waiting one. It never touches stock; that
 * happens in `passStockIn`.
 */
export function writeStockIn({ records, account }: Booker, sent: SentLine[], order_sn: string): StockIn {
  if (!sent.length) refuse('请先选择商品')
  const { user_id, user_name } = account
  const document =
    changed(records, sent, order_sn) ??
    records.add(StockIns, { order_sn: nextNumber(records, 'WR'), audit_status: DECISION.waits, user_id, user_name, add_time: clock.now() })
  if (document.audit_status !== DECISION.waits) refuse('单据已审核，不能修改')
  // Must be read before the lines are saved, since `records.edit` below compares the state before
  // with the state after.
  const linesBefore = linesOf(records, document.id)
  const former = new Set(linesBefore.map((line) => line.id))
  sent.forEach((line, at) =>
    records.save(StockInLines, former.delete(line.id) ? line.id : 0, { ...readLine(records, line, at), order_id: document.id }),
  )
  for (const gone of former) records.remove(StockInLines, gone)
  return records.edit(StockIns, document.id, {}, linesBefore, linesOf(records, document.id))!
}

/** The goods go into a warehouse: whoever reviews for it may pass them too. */
export const STOCK_IN_REVIEW = ['repairs.review', 'stock.review'] as const

/**
 * Books each line into its warehouse and marks the document as passed. Refusing anything but a
 * waiting document keeps the same goods from being received twice.
 */
export function passStockIn(call: Booker, document: StockIn) {
  const { records } = call
  demand(call, STOCK_IN_REVIEW)
  if (document.audit_status !== DECISION.waits) refuse('单据已经审核过')
  for (const line of linesOf(records, document.id)) {
    const { id: line_id, w_id: wid, goods_id: gid, goods_attr, goods_lot_number, cost_price } = line
    // Checked again on passing, because the warehouse may have changed since the document was
    // written.
    if (!records.first(Warehouses, { id: wid, ismain: REPAIR_WAREHOUSE })) refuse(`${line.goods_name}的入库仓库不是维修仓库`)
    // Without a cost price, or with 0, no value is given to `receiveStock`; 3 at 1480 give the
    // value of 4440 yuan.
    const value = cost_price ? lineAmount(line.goods_number, cost_price) : undefined
    receiveStock(call, billOf(document), { wid, gid, goods_attr, goods_lot_number, line_id, quantity: baseUnits(line), value })
  }
  records.change(StockIns, document.id, { audit_status: DECISION.passed })
}

/**
 * A waiting document has no stock behind it and just goes with its lines. A passed one needs the
 * reviewing right, and its goods are taken out of stock before the records disappear.
 */
export function removeStockIn(call: Booker, document: StockIn) {
  const { records } = call
  if (document.audit_status === DECISION.passed) {
    demand(call, STOCK_IN_REVIEW)
    unbookStock(call, billOf(document))
  }
  for (const line of linesOf(records, document.id)) records.remove(StockInLines, line.id)
  records.remove(StockIns, document.id)
}
