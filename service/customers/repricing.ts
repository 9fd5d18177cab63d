// Prices of all goods by the company's ratios. Where a ratio is not set, or there is no price to start from, the present
// price stays.
import { gradePrices } from '@/contract/goods'
import { lineAmount, toFen, yuan } from '@/contract/money'
import { GoodsItems, Variants } from '../books/tables/goods'
import { refuse } from '../core/fields'
import type { Kind, Records } from '../core/store'
import { CustomerGrades, PriceRates } from './tables'

type Pricing = (records: Records, put: Put) => void
type Put = <T extends { goods_id: number }>(kind: Kind<T>, record: T, prices: Partial<T>) => void

const goodsInUse = (records: Records) => records.find(GoodsItems, { where: { is_delete: 0 } })

/** Retail prices follow purchase prices, and market prices follow those. */
const retail: Pricing = (records, put) => {
  const { shop_in_rate, market_shop_rate } = records.first(PriceRates) ?? {}
  if (!shop_in_rate && !market_shop_rate) refuse('请先填写价格比例')
  const times = (price: number, ratio?: string) => lineAmount(ratio || 0, yuan(price))
  const retailOf = (each: { in_price: number; shop_price: number }) => times(each.in_price, shop_in_rate) || each.shop_price

  const inUse = new Set<number>()
  for (const goods of goodsInUse(records)) {
    inUse.add(goods.goods_id)
    const shop_price = retailOf(goods)
    put(GoodsItems, goods, { shop_price, market_price: times(shop_price, market_shop_rate) || goods.market_price })
  }
  // Specifications without a price of their own take that of the goods.
  for (const variant of records.find(Variants))
    if (variant.shop_price && inUse.has(variant.goods_id)) put(Variants, variant, { shop_price: retailOf(variant) })
}

/** The prices of the nine grades follow the retail price. */
const grades: Pricing = (records, put) => {
  const rates = records.find(CustomerGrades, { order: ['rank'] }).map((grade) => grade.price_rate)
  if (!rates.some(Boolean)) refuse('请先填写价格比例')
  for (const goods of goodsInUse(records)) {
    const prices = gradePrices(yuan(goods.shop_price), rates).map((price, at) => toFen(price) || (goods.grade_prices[at] ?? 0))
    put(GoodsItems, goods, { grade_prices: prices })
  }
}

const PRICINGS = { retail, grades }

/** Returns how many goods get another price; they get it only with `store`. */
export function reprice(records: Records, prices: keyof typeof PRICINGS, store: boolean): number {
  const changed = new Set<number>()
  PRICINGS[prices](records, (kind, record, fields) => {
    const before = record as Record<string, unknown>
    if (Object.entries(fields).every(([name, value]) => String(before[name]) === String(value))) return
    changed.add(record.goods_id)
    if (store) records.change(kind, Number(before[kind.id]), fields)
  })
  return changed.size
}
