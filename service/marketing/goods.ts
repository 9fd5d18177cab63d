// The goods that an activity or a coupon is for.
import { ACT_RANGE, type PromotionTerms } from '@/contract/marketing'
import { toFen, yuan } from '@/contract/money'
import { type Goods, GoodsItems, Variants } from '../books/tables/goods'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { Activities } from './tables'
import { runningNow } from './windows'

/** Each goods once. What the stored record names already may have been deleted since, and stays. */
export function checkedGoods(records: Records, sent: number[], stored: number[] = []) {
  const goods_ids = [...new Set(sent)]
  const added = goods_ids.filter((id) => !stored.includes(id))
  if (records.count(GoodsItems, { goods_id: added, is_delete: 0 }) < added.length) refuse('选择的商品不存在，请重新选择')
  return goods_ids
}

/** The goods whose price a running promotion lowers; `all` where one is for everything. */
export function promotedGoods(records: Records) {
  const running = records.find(Activities, { where: { kind: 'Favourable', ...runningNow() } })
  const all = running.some(({ terms }) => (terms as PromotionTerms).act_range === ACT_RANGE.all)
  return { all, goods_ids: running.flatMap(({ goods_ids }) => goods_ids) }
}

/** In the order in which they were chosen. */
export function goodsOf(records: Records, goods_ids: number[]) {
  const found = new Map(records.find(GoodsItems, { where: { goods_id: goods_ids } }).map((each) => [each.goods_id, each]))
  return goods_ids.flatMap((id) => found.get(id) ?? [])
}

export const named = ({ goods_id, goods_name }: { goods_id: number; goods_name: string }) => ({ goods_id, goods_name })

/** What its specifications sell for, from the cheapest to the dearest. */
export function pricesOf(records: Records, { goods_id, shop_price }: Goods) {
  const prices = records.find(Variants, { where: { goods_id } }).map((variant) => variant.shop_price || shop_price)
  return prices.length ? { lowest: Math.min(...prices), highest: Math.max(...prices) } : { lowest: shop_price, highest: shop_price }
}

/** No activity makes its goods dearer. A price that the stored one has already may stay: the goods may have come down since. */
export function refuseDearer(records: Records, goods_ids: number[], what: string, prices: string[], stored: string[] = []) {
  const price = Math.max(0, ...prices.filter((each) => !stored.includes(each)).map(toFen))
  for (const goods of goodsOf(records, goods_ids)) {
    const { highest } = pricesOf(records, goods)
    if (highest && price > highest) refuse(`${what}不能高于${goods.goods_name}的售价${yuan(highest)}元`)
  }
}
