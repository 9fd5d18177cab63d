// What the promotions, and theme activities too, read alike.
import { GoodsItems, Variants } from '../books/tables/goods'
import { dayAndTime, refuse } from '../core/fields'
import type { Records } from '../core/store'

export const periodFields = { start_time: dayAndTime('开始时间'), end_time: dayAndTime('结束时间') }

/** Goods of this company with one of its specifications; without an id, with its first. */
export function chosenGoods(records: Records, goods_id: number, goods_attr_id: number) {
  const goods = records.first(GoodsItems, { goods_id, is_delete: 0 })
  const variant = records.first(Variants, { goods_id, id: goods_attr_id || undefined }, ['id'])
  return goods && variant ? { goods, variant } : refuse('选择的商品不存在，请重新选择')
}
