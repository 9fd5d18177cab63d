// The lines of a stock-in while it is written, and as they are sent.
import type { BasePrices } from '@/app/pickers/goods-lines/far-prices'
import { amountOf, firstPrice, followUsual, type GoodsLine, lineFromStock, priceOfUnit } from '@/app/pickers/goods-lines/goods-lines'
import type { StockRow, UnitRow } from '@/contract/goods'
import { plainNumber, readNumber, yuan } from '@/contract/money'
import type { RepairInStorageLine } from '@/contract/repairs'

export const FIGURES = { unit_price: '单价', piece_number: '数量' }

/** Its `wid` is the warehouse that the goods go to. */
export interface Line extends GoodsLine, BasePrices {
  /** empty for a line that is not stored yet */
  line_id: number | ''
  unit_list: UnitRow[]
  product_ratio: number | string
  cost_price: string
  goods_lot_number: string
  note: string
}

export const newLine = (row: StockRow, wid: Line['wid']): Line => ({
  ...lineFromStock(row),
  // What lies where the goods were found says nothing of the repair warehouse.
  goods_number: undefined,
  w_name: undefined,
  wid,
  line_id: '',
  unit_list: row.unit_list,
  product_ratio: 1,
  cost_price: readNumber(row.cost_price) ? row.cost_price : '',
  goods_lot_number: '',
  note: '',
  in_price: firstPrice(row.cost_price, row.in_price),
  retail: row.shop_price,
  came_at: row.came_at,
})

export const storedLine = ({ id, goods_number, unit_list = [], ...line }: RepairInStorageLine): Line => ({
  ...line,
  id: `line ${id}`,
  line_id: id,
  wid: line.w_id,
  attr_value: line.goods_attr_value,
  unit_list,
  piece_number: String(goods_number),
  unit_price: line.shop_price,
  rate: '100',
  in_price: plainNumber(Number(line.card_price) / line.product_ratio),
  retail: plainNumber(Number(line.retail_price) / line.product_ratio),
  came_at: plainNumber(Number(line.came_at) / line.product_ratio),
})

/** Another unit changes what a piece holds and usually costs, not its price. */
export function countIn(line: Line, unit: string) {
  const chosen = line.unit_list.find(({ unit_name }) => unit_name === unit)
  if (!chosen) return
  const usual = (unit_ratio: string | number) => priceOfUnit(line.in_price, unit_ratio)
  const cost_price = followUsual(line.cost_price, usual(line.product_ratio), usual(chosen.unit_ratio))
  Object.assign(line, { unit, product_ratio: chosen.unit_ratio, cost_price })
}

export const sentLine = (line: Line) => ({
  id: line.line_id,
  goods_id: line.goods_id,
  goods_name: line.goods_name,
  unit: line.unit,
  goods_number: line.piece_number,
  shop_price: line.unit_price,
  note: line.note,
  goods_attr: line.goods_attr,
  goods_attr_value: line.attr_value,
  total_price: yuan(amountOf(line)),
  w_id: line.wid,
  goods_lot_number: line.goods_lot_number,
  product_ratio: line.product_ratio,
  cost_price: line.cost_price,
})
