// Goods lines as forms send them, checked and completed with what the service knows of the goods.
import { addNumbers, plainNumber, readNumber } from '@/contract/money'
import { piecesIn, type PURCHASE_LINE_FIELDS, PURCHASE_STATE, purchaseLineAmount } from '@/contract/purchasing'
import { placeOf } from '../books/stock'
import { GoodsItems, Variants } from '../books/tables/goods'
import { Warehouses } from '../books/tables/stock'
import { refuse } from '../core/fields'
import { among, type Records } from '../core/store'
import { type PurchaseLine, PurchaseLines, type PurchaseOrder, PurchaseOrders } from './tables'

export type SentLine = Record<(typeof PURCHASE_LINE_FIELDS)[number], string>
type NewLine = Omit<PurchaseLine, 'id' | 'order_id' | 'suppliers_id'>

export const linesOf = (records: Records, order_id: number | number[]): PurchaseLine[] =>
  records.find(PurchaseLines, { where: { order_id }, order: ['order_id', 'id'] })

/** So many of a line in base units. */
export const baseUnits = ({ unit_ratio }: Pick<PurchaseLine, 'unit_ratio'>, quantity: number) => piecesIn(quantity, unit_ratio)

/** The name of the base unit. */
export const baseUnitOf = (records: Records, { unit, unit_ratio, goods_id }: PurchaseLine) =>
  (unit_ratio !== 1 && records.get(GoodsItems, goods_id)?.unit) || unit

/** Fen of an order's goods, with their tax, that have not gone back. */
export const goodsLeftOf = ({ order_amount, shipping_fee, returned }: PurchaseOrder) => order_amount - shipping_fee - returned

/** What stands on its boxes, as far as somebody said so. */
export const batchOf = (order: PurchaseOrder, line: PurchaseLine) => line.lot_number || order.lot_number

/** How many of a line can still go back, in its unit. */
export const returnable = (line: PurchaseLine) => (line.arrived.length ? addNumbers(line.quantity, -line.returned, -line.returning) : 0)

/** How many of a specification, or of all that a goods item has, are ordered and have not arrived, in base units. */
export function onOrder(records: Records, of: { goods_attr: number } | { goods_id: number }) {
  const order_id = among(PurchaseOrders, 'id', { status: [PURCHASE_STATE.waits, PURCHASE_STATE.passed] })
  return addNumbers(...records.find(PurchaseLines, { where: { ...of, order_id } }).map((line) => baseUnits(line, line.quantity)))
}

/** `stored` are the lines that the order has so far: their goods may have gone into the bin since, and stay. */
export function readLines(records: Records, sent: SentLine[], stored: PurchaseLine[]): NewLine[] {
  return sent.map((line, at) => {
    const variant = records.get(Variants, Number(line.goods_attr) || 0)
    const goods = variant?.goods_id === Number(line.gid) ? records.get(GoodsItems, variant.goods_id) : undefined
    if (!variant || !goods) return refuse(`第${at + 1}行没有选择商品`)
    const wrong = (what: string) => refuse(`第${at + 1}行“${goods.goods_name}”${what}`)
    const number = (value: string, what: string) => ((readNumber(value) ?? -1) < 0 ? wrong(`的${what}不正确`) : plainNumber(value))
    const positive = (value: string, what: string) => Number(number(value, what)) || wrong(`的${what}不正确`)
    if (goods.is_delete && !stored.some(({ goods_id }) => goods_id === goods.goods_id)) wrong('已经删除')
    const wid = Number(line.wid) || 0
    if (wid && !records.get(Warehouses, wid) && !stored.some((each) => each.wid === wid)) wrong('的仓库不存在')
    const quantity = positive(line.number, '数量')
    const unit_ratio = positive(line.unit_ratio || '1', '换算率')
    if (!baseUnits({ unit_ratio }, quantity) || quantity * unit_ratio > 1e9) wrong('的数量不正确')
    const [price, rate] = [number(line.s_price, '单价'), number(line.discount, '折扣')]
    const isgift = Number(line.give) ? 1 : 0
    return {
      goods_id: goods.goods_id,
      goods_name: goods.goods_name,
      goods_thumb: goods.goods_thumb,
      goods_attr: variant.goods_attr_id,
      attr_value: variant.attr_value,
      wid: placeOf(records, wid),
      quantity,
      unit: line.unit || goods.unit,
      unit_ratio,
      price,
      rate,
      amount: purchaseLineAmount({ number: quantity, s_price: price, discount: rate, give: isgift }),
      isgift,
      note: line.note,
      lot_number: line.lot_number,
      q_number: line.q_number,
      cost_price: line.cost_price && number(line.cost_price, '成本价'),
      arrived: [],
      returned: 0,
      returning: 0,
    }
  })
}

/** Forms send no line ids: a line is the former one of the same goods for the same warehouse, whatever was removed above it. */
export function storeLines(records: Records, order_id: number, suppliers_id: number, lines: NewLine[]) {
  const former = new Set(linesOf(records, order_id))
  for (const line of lines) {
    const kept = [...former].find(({ goods_attr, wid }) => goods_attr === line.goods_attr && wid === line.wid)
    if (kept) former.delete(kept)
    records.save(PurchaseLines, kept?.id ?? 0, { ...line, order_id, suppliers_id })
  }
  for (const { id } of former) records.remove(PurchaseLines, id)
}
