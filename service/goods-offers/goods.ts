// The goods to which the entries of the side lists point.
import { refuse } from '../core/fields'
import type { Records, Where } from '../core/store'
import { GoodsItems, Variants } from '../goods/tables'

interface Pointer {
  goods_id: number
  goods_attr: number
}

/** Reads the goods of a page of entries at once. */
export function described<T extends Pointer>(records: Records, entries: T[]) {
  // One query for each table serves the whole page; the maps then find each entry's goods without
  // asking again.
  const goods = new Map(
    records.find(GoodsItems, { where: { goods_id: entries.map((each) => each.goods_id) } }).map((each) => [each.goods_id, each]),
  )
  const variants = new Map(
    records.find(Variants, { where: { goods_attr_id: entries.map((each) => each.goods_attr) } }).map((each) => [each.goods_attr_id, each]),
  )
  return entries.map((entry) => {
    // An entry whose goods are not found stays on the page, with an empty name and price 0.
    const { goods_name = '', shop_price = 0 } = goods.get(entry.goods_id) ?? {}
    const variant = variants.get(entry.goods_attr)
    // A specification priced 0 takes the price of its goods, which is why this is `||`: with 0 and
    // 1300 the result is 1300.
    return { ...entry, goods_name, attr_value: variant?.attr_value ?? '', shop_price: variant?.shop_price || shop_price }
  })
}

/**
 * Matches part of the name or of the goods number. Empty text sets no condition.
 */
export const goodsNamed = (text: string): Where =>
  text
    ? {
        goods_id: {
          among: { kind: GoodsItems, column: 'id', where: { any: [{ goods_name: { has: text } }, { goods_sn: { has: text } }] } },
        },
      }
    : {}

export const specificationNamed = (text: string): Where =>
  text ? { goods_attr: { among: { kind: Variants, column: 'id', where: { attr_value: { has: text } } } } } : {}

/** The goods and specification of a new entry, which must belong together. */
export function chosenGoods(records: Records, goods_id: number, goods_attr: number) {
  const goods = records.get(GoodsItems, goods_id)
  const variant = records.get(Variants, goods_attr)
  // A specification that does not exist fails the same comparison as one of other goods. Any
  // `is_delete` but 0 refuses, so goods in the recycle bin cannot be chosen either.
  if (!goods || goods.is_delete || variant?.goods_id !== goods_id) return refuse('选择的商品不存在，请重新选择')
  return { ...goods, attr_value: variant.attr_value, name: [goods.goods_name, variant.attr_value].filter(Boolean).join(' ') }
}
