// Prices of all goods by the company's ratios. Where a ratio is not set, or there is no price to start from, the present
// price stays.
import { STARS } from '@/contract/customers'
import { gradePrices } from '@/contract/goods'
import { lineAmount, toFen, yuan } from '@/contract/money'
import { type Goods, GoodsItems, Variants } from '../books/tables/goods'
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

/** One of the goods that new ratios give another price, and its price that changes most. */
interface RepricedGoods {
  goods_name: string
  price: string
  before: string
  after: string
}

interface Change {
  example: RepricedGoods
  /** how many times as much, or as little */
  times: number
}

/** What becomes of each price of a goods item. One that had none is compared with the retail price. */
function changesOf(goods: Goods, fields: Partial<Goods>): Change[] {
  const prices = [
    { price: '零售价', before: goods.shop_price, after: fields.shop_price },
    { price: '市场价', before: goods.market_price, after: fields.market_price },
    ...STARS.map((star, at) => ({ price: `${star}价`, before: goods.grade_prices[at], after: fields.grade_prices?.[at] })),
  ]
  return prices.flatMap(({ price, before = 0, after = before }) => {
    if (after === before) return []
    const example = { goods_name: goods.goods_name, price, before: before ? yuan(before) : '', after: yuan(after) }
    return { example, times: Math.exp(Math.abs(Math.log((after || 1) / (before || goods.shop_price || after)))) }
  })
}

/**
 * Returns how many goods get another price, and the price that changes most, by which people notice a ratio of 130 that was meant as
 * 130 %. They get it only with `store`.
 */
export function reprice(records: Records, prices: keyof typeof PRICINGS, store: boolean) {
  const changed = new Set<number>()
  let most: Change | undefined
  PRICINGS[prices](records, (kind, record, fields) => {
    const before = record as Record<string, unknown>
    if (Object.entries(fields).every(([name, value]) => String(before[name]) === String(value))) return
    changed.add(record.goods_id)
    if (kind.name === GoodsItems.name)
      for (const change of changesOf(before as unknown as Goods, fields as Partial<Goods>))
        if (!most || change.times > most.times) most = change
    if (store) records.change(kind, Number(before[kind.id]), fields)
  })
  return { total: changed.size, example: most?.example }
}
