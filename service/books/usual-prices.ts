import type { UsualPrices } from '@/contract/far-prices'
import { yuan } from '@/contract/money'
import type { Records } from '../core/store'
import { GoodsItems, purchasePrice, Variants } from './tables/goods'
import { StockRows, type StoredStock } from './tables/stock'

/** What so many of the base unit cost and sell for, and what they came in at last. */
export function usualPrices(
  records: Records,
  { wid, gid, goods_attr }: Pick<StoredStock, 'wid' | 'gid' | 'goods_attr'>,
  unit_ratio: number,
): UsualPrices {
  const [goods, variant] = [records.need(GoodsItems, gid), records.get(Variants, goods_attr)]
  return {
    card_price: yuan(purchasePrice(goods, variant) * unit_ratio),
    retail_price: yuan((variant?.shop_price || goods.shop_price) * unit_ratio),
    came_at: yuan((records.first(StockRows, { goods_attr, wid })?.last_price ?? 0) * unit_ratio),
  }
}
