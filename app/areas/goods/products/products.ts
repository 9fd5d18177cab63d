// What the buttons above the products do to their retail prices, and how edited products travel.
import type { Product } from '@/contract/goods'
import { plainNumber, readNumber } from '@/contract/money'

/** Retail price = purchase price × ratio. A product without a purchase price of its own costs what its goods do. */
export function priceByRatio({ in_price, cost_price, shop_price }: Product, ratio: unknown, goodsPrice?: unknown): string {
  const paid = [in_price, cost_price, goodsPrice].map(readNumber).find(Boolean)
  const rate = readNumber(ratio)
  return paid === undefined || rate === undefined ? shop_price : plainNumber(paid * rate)
}

export function roundToTwoDecimals(price: string): string {
  return readNumber(price)?.toFixed(2) ?? price
}

const SENT = [
  'cost_price',
  'product_id',
  'goods_id',
  'is_on_sale',
  'goods_attr_id',
  'merchant_number',
  'product_sn',
  'product_number',
  'in_price',
  'sort',
  'shop_price',
] as const

export const writeProducts = (products: readonly Product[]) =>
  JSON.stringify(products.map((product) => Object.fromEntries(SENT.map((key) => [key, product[key]]))))
