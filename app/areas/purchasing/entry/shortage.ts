import type { Choice } from '@/app/controls/form/choices'
import { firstPrice } from '@/app/pickers/goods-lines/goods-lines'
import { askService } from '@/app/shell/request'
import { rowsOf } from '@/contract/envelope'
import type { GoodsShortageEntry } from '@/contract/goods-offers'
import { writeList } from '@/contract/underscore-list'
import { type OrderLine, plainLine } from './order'

function entriesOf(res_show: string): GoodsShortageEntry[] {
  try {
    const entries: unknown = JSON.parse(res_show)
    return Array.isArray(entries) ? entries.filter(Boolean) : []
  } catch {
    return []
  }
}

/** The lines for what was ticked in the list of lacking goods. */
export async function lackingLines(res_show: string, place?: Choice): Promise<OrderLine[]> {
  const goods_list = writeList(entriesOf(res_show).map(({ goods_id, goods_attr }) => [goods_id, goods_attr]))
  if (!goods_list) return []
  return rowsOf(await askService('/api/goods/lack_goods_list', { goods_list })).map(({ unit_list: [unit], ...row }) => ({
    ...row,
    ...plainLine(),
    id: `lacking ${row.goods_attr}`,
    attr_value: row.goods_attr_value,
    wid: place?.value ?? '',
    w_name: place?.name,
    unit: unit?.unit_name ?? '',
    base_unit: unit?.unit_name ?? '',
    unit_ratio: unit?.unit_ratio ?? '1',
    piece_number: '1',
    unit_price: firstPrice(row.in_price),
    retail: row.shop_price,
    rate: '100',
  }))
}
