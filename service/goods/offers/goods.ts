// The goods to which the entries of the side lists point.
import { refuse } from '@/service/core/fields'
import type { Slice } from '@/service/core/paging'
import { areHeld, type Kind, type Records } from '@/service/core/store'
import { GoodsItems, Variants } from '../../books/tables/goods'

interface Pointer {
  goods_id: number
  goods_attr: number
}

/** Reads the goods of many entries at once. */
function described<T extends Pointer>(records: Records, entries: T[]) {
  const goods = new Map(
    records.find(GoodsItems, { where: { goods_id: entries.map((each) => each.goods_id) } }).map((each) => [each.goods_id, each]),
  )
  const variants = new Map(
    records.find(Variants, { where: { goods_attr_id: entries.map((each) => each.goods_attr) } }).map((each) => [each.goods_attr_id, each]),
  )
  return entries.map((entry) => {
    const { goods_name = '', goods_sn = '', shop_price = 0 } = goods.get(entry.goods_id) ?? {}
    const variant = variants.get(entry.goods_attr)
    return { ...entry, goods_name, goods_sn, attr_value: variant?.attr_value ?? '', shop_price: variant?.shop_price || shop_price }
  })
}

type Sought = 'goods_name' | 'goods_sn' | 'attr_value'

/** A page of entries, the newest first. Each search names the fields that may hold its text. */
export function findEntries<T extends Pointer>(records: Records, kind: Kind<T>, page: Slice, searches: [text: string, fields: Sought[]][]) {
  const wanted = searches.filter(([text]) => text)
  if (!wanted.length) return described(records, records.find(kind, page))
  // Entries are few beside the goods, so it is quicker to sift them than to search the whole catalogue.
  return described(records, records.find(kind))
    .filter((each) => wanted.every(([text, fields]) => areHeld(text, ...fields.map((field) => each[field]))))
    .slice(page.offset, page.offset + page.limit)
}

/** The goods and specification of a new entry, which must belong together. */
export function chosenGoods(records: Records, goods_id: number, goods_attr: number) {
  const goods = records.get(GoodsItems, goods_id)
  const variant = records.get(Variants, goods_attr)
  if (!goods || goods.is_delete || variant?.goods_id !== goods_id) return refuse('选择的商品不存在，请重新选择')
  return { ...goods, attr_value: variant.attr_value, name: [goods.goods_name, variant.attr_value].filter(Boolean).join(' ') }
}
