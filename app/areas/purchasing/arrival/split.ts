// A goods line spread over warehouses.
import type { Check } from '@/app/controls/form/checks'
import { addNumbers, readNumber } from '@/contract/money'

export interface WarehouseSplitRow {
  /** the warehouse */
  id: number | string
  piece_number: string
}

/** How many of the line are in no row yet; below 0 where the rows hold too many. */
export const leftOver = (quantity: unknown, rows: WarehouseSplitRow[]) =>
  addNumbers(quantity, ...rows.map(({ piece_number }) => -(readNumber(piece_number) ?? 0)))

/** `otherwise` follows the quantity: its unit, and what to do when that is not what came. */
export function splitChecks(goods_name: string, quantity: number | string, rows: WarehouseSplitRow[], otherwise = ''): Check[] {
  return [
    ['', rows.every(({ id }) => id), `请选择“${goods_name}”的入库仓库`],
    ['', rows.every(({ piece_number }) => (readNumber(piece_number) ?? 0) > 0), `请填写“${goods_name}”的入库数量`],
    ['', !leftOver(quantity, rows), `“${goods_name}”应入库${quantity}${otherwise}`],
  ]
}
