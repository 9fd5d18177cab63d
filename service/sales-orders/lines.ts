// Goods lines as forms send them, checked and completed with what the service knows of the goods.
import { lineAmount, plainNumber, readNumber, yuan } from '@/contract/money'
import type { SAVED_LINE_FIELDS } from '@/contract/sales-orders'
import { lackInBatches, leftOfBatch } from '../books/batches'
import { placeOf, shelfOf } from '../books/stock'
import { GoodsItems, Variants } from '../books/tables/goods'
import { GoodsLots, StockRows } from '../books/tables/stock'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { CustomerPrices } from '../goods/tables'
import { FIRST_LINE, type SalesLine, SalesLines } from './tables'

export type SalesGoodsLine = Record<(typeof SAVED_LINE_FIELDS)[number], string>
export type NewLine = Omit<SalesLine, 'id' | 'order_id'> & { id?: number }

export const linesOf = (records: Records, order_id: number | number[]): SalesLine[] =>
  records.find(SalesLines, { where: { order_id }, order: ['order_id', 'id'] })

/** What a line says about its goods: those of a stored line stay as they were, new ones come from the stock row. */
function goodsOf(records: Records, sent: SalesGoodsLine, stored: NewLine[], at: number) {
  const id = Number(sent.id) || 0
  const row = id < FIRST_LINE ? records.get(StockRows, id) : undefined
  // Lines without an id of their own are known by their shelf, also where it has gone since.
  const kept = stored.find((line) => line.id === id || (!row && line.stock_id === id))
  if (kept) {
    const stock_id = shelfOf(records, kept.stock_id, kept.goods_id, kept.goods_attr)
    return { ...kept, stock_id, wid: placeOf(records, kept.wid) }
  }
  const goods = row && records.get(GoodsItems, row.gid)
  const variant = row && records.get(Variants, row.goods_attr)
  if (!row || !goods || !variant) return refuse(`第${at + 1}行没有选择商品`)
  // The form may have lain open since. What the order has already may have gone into the bin, and stays.
  if (goods.is_delete && !stored.some(({ goods_id }) => goods_id === row.gid)) refuse(`第${at + 1}行“${goods.goods_name}”已经删除`)
  return {
    stock_id: row.id,
    wid: row.wid,
    goods_id: row.gid,
    goods_name: goods.goods_name,
    goods_attr: row.goods_attr,
    attr_value: variant.attr_value,
    goods_thumb: goods.goods_thumb,
    unit: goods.unit,
    is_warranty: goods.is_warranty ? (1 as const) : (0 as const),
    returned: 0,
    returning: 0,
    is_back: null,
  }
}

/** Reads the lines of an order for this customer; `stored` are those that the order has so far. */
export function readLines(records: Records, sent: SalesGoodsLine[], customer_id: number, stored: NewLine[] = []): NewLine[] {
  const lacking = lackInBatches(records)
  return sent.map((line, at) => {
    const goods = goodsOf(records, line, stored, at)
    const wrong = (what: string) => refuse(`第${at + 1}行“${goods.goods_name}”的${what}不正确`)
    const number = (value: string, what: string) => {
      const read = readNumber(value)
      return read === undefined || read < 0 ? wrong(what) : read
    }
    const quantity = Number(plainNumber(number(line.piece_number, '数量'))) || wrong('数量')
    const price = plainNumber(number(line.unit_price, '售价'))
    const rate = plainNumber(number(line.rate, '折扣'))
    const lot = Number(line.lot_number_id) ? (records.get(GoodsLots, Number(line.lot_number_id)) ?? wrong('批号')) : undefined
    if (lot && (lot.goods_attr !== goods.goods_attr || lot.wid !== goods.wid)) wrong('批号')
    const lot_number = lot?.goods_lot_number ?? ''
    if (lacking({ ...goods, lot_number, quantity }))
      refuse(`第${at + 1}行“${goods.goods_name}”的批号${lot_number}只剩${plainNumber(leftOfBatch(records, goods, lot_number))}`)
    const paid = customer_id ? records.first(CustomerPrices, { customer_id, goods_attr: goods.goods_attr }) : undefined
    return {
      ...goods,
      customer_id,
      quantity,
      price,
      rate,
      amount: lineAmount(quantity, price, rate),
      note: line.model,
      lot_id: lot?.id ?? 0,
      lot_number,
      isgift: line.isgift === '1' ? 1 : 0,
      last_price: paid ? yuan(paid.price) : '',
    }
  })
}

/** Puts these lines in the place of the order's former ones; lines that are kept keep their ids. */
export function storeLines(records: Records, order_id: number, lines: NewLine[]) {
  const former = new Set(linesOf(records, order_id).map(({ id }) => id))
  for (const { id, ...line } of lines) {
    // A stored line that was sent twice is two lines.
    if (id && former.delete(id)) records.change(SalesLines, id, line)
    else records.add(SalesLines, { ...line, order_id })
  }
  for (const id of former) records.remove(SalesLines, id)
}
