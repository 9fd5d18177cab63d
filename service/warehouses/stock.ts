// The one place where stock changes. Documents say what moved; the log says why.
import { addNumbers, plainNumber } from '@/contract/money'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { GONE, GoodsItems } from '../goods/tables'
import { GoodsLots, type StockBillType, StockMovements, type StoredStock, StockRows } from './tables'

export interface Move {
  stock_id: number
  /** above 0 comes in, below 0 goes out */
  quantity: number
  /** the batch that it belongs to, 0 for none */
  lot_id?: number
  bill_type: StockBillType
  bill_id: number
  bill_sn: string
}

/** The stock row of a specification in a warehouse, made when there was none yet. */
export function stockRowOf(records: Records, place: Pick<StoredStock, 'wid' | 'gid' | 'goods_attr'>): StoredStock {
  const { wid, gid, goods_attr } = place
  return (
    records.first(StockRows, { goods_attr, gid, wid }) ??
    records.add(StockRows, { wid, gid, goods_attr, goods_number: 0, reviewed_number: 0, last_price: 0, cost_price: 0 })
  )
}

/** Goods that left without the number of a batch are taken off the oldest: batches never hold more than lies there. */
function drawBatches(records: Records, { wid, goods_attr }: StoredStock, balance: number) {
  const lots = records.find(GoodsLots, { where: { goods_attr, wid, surplus_number: { above: 0 } }, order: ['id'] })
  let missing = addNumbers(-balance, ...lots.map((lot) => lot.surplus_number))
  for (const { id, surplus_number } of lots) {
    if (missing <= 0) return
    const taken = Math.min(missing, surplus_number)
    records.change(GoodsLots, id, { surplus_number: addNumbers(surplus_number, -taken) })
    missing = addNumbers(missing, -taken)
  }
}

/** Books a movement. More than lies there cannot leave. */
export function moveStock({ records, account }: Booker, { stock_id, quantity, lot_id = 0, ...bill }: Move) {
  const row = records.get(StockRows, stock_id) ?? refuse('库存记录不存在')
  const balance = addNumbers(row.goods_number, quantity)
  if (quantity < 0 && balance < 0) {
    const { goods_name = '' } = records.get(GoodsItems, row.gid) ?? {}
    refuse(`${goods_name}库存不足，现有${plainNumber(row.goods_number)}`)
  }
  records.change(StockRows, stock_id, { goods_number: balance })
  // Goods that were deleted for good are found in the bin again once some of them come back.
  if (quantity > 0 && records.first(GoodsItems, { id: row.gid, is_delete: GONE })) records.change(GoodsItems, row.gid, { is_delete: 1 })
  const lot = lot_id ? records.get(GoodsLots, lot_id) : undefined
  if (lot) {
    const surplus_number = addNumbers(lot.surplus_number, quantity)
    if (surplus_number < 0) refuse(`批次${lot.goods_lot_number}剩余不足，现有${plainNumber(lot.surplus_number)}`)
    records.change(GoodsLots, lot.id, { surplus_number })
  } else if (quantity < 0) drawBatches(records, row, balance)
  const { wid, gid, goods_attr } = row
  records.add(StockMovements, {
    stock_id,
    wid,
    gid,
    goods_attr,
    lot_id,
    quantity,
    balance,
    ...bill,
    user_name: account.user_name,
    add_time: clock.now(),
  })
}

/** Reserves stock for a document that is on its way, or frees it again with a negative quantity. */
export function holdStock(records: Records, stock_id: number, quantity: number) {
  const row = records.get(StockRows, stock_id)
  if (row) records.change(StockRows, stock_id, { reviewed_number: Math.max(0, addNumbers(row.reviewed_number, quantity)) })
}

export interface StockEntry extends Pick<StoredStock, 'wid' | 'gid' | 'goods_attr'>, Omit<Move, 'stock_id' | 'lot_id'> {
  /** fen per base unit; undefined leaves last price and cost as they are */
  price?: number
  /** the number of the new batch; the document's own where it is empty */
  goods_lot_number?: string
}

/** Books goods that arrive, as a batch of their own. The cost of what lies there becomes the average of old and new. */
export function receiveStock(call: Booker, { price, goods_lot_number, ...receipt }: StockEntry) {
  const { records } = call
  const { wid, gid, goods_attr, quantity, ...bill } = receipt
  const row = stockRowOf(records, { wid, gid, goods_attr })
  const lot = records.add(GoodsLots, {
    wid,
    gid,
    goods_attr,
    goods_lot_number: goods_lot_number || bill.bill_sn,
    surplus_number: 0,
    add_time: clock.now(),
  })
  moveStock(call, { stock_id: row.id, lot_id: lot.id, quantity, ...bill })
  if (price !== undefined) {
    const before = Math.max(0, row.goods_number)
    const cost_price = Math.round((before * row.cost_price + quantity * price) / (before + quantity))
    records.change(StockRows, row.id, { last_price: price, cost_price })
  }
  return { stock_id: row.id, lot_id: lot.id }
}
