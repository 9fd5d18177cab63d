// The goods that an activity or a coupon is for.
import { GoodsItems } from '../books/tables/goods'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'

/** Each goods once. What the stored record names already may have been deleted since, and stays. */
export function checkedGoods(records: Records, sent: number[], stored: number[] = []) {
  const goods_ids = [...new Set(sent)]
  const added = goods_ids.filter((id) => !stored.includes(id))
  if (records.count(GoodsItems, { goods_id: added, is_delete: 0 }) < added.length) refuse('选择的商品不存在，请重新选择')
  return goods_ids
}

/** In the order in which they were chosen. */
export function goodsOf(records: Records, goods_ids: number[]) {
  const found = new Map(records.find(GoodsItems, { where: { goods_id: goods_ids } }).map((each) => [each.goods_id, each]))
  return goods_ids.flatMap((id) => found.get(id) ?? [])
}

export const named = ({ goods_id, goods_name }: { goods_id: number; goods_name: string }) => ({ goods_id, goods_name })
