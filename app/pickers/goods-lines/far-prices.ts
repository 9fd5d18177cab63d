import { farPrices, type PricedLine, type UsualPrices } from '@/contract/far-prices'
import { priceOfUnit } from './goods-lines'

/** What one of the base unit usually costs, is sold for, and came in at last. */
export interface BasePrices {
  in_price: string
  retail: string
  came_at?: string
}

/** The same for one of the line's unit. */
export const usualPrices = ({ in_price, retail, came_at = '' }: BasePrices, unit_ratio: string | number): UsualPrices => ({
  card_price: priceOfUnit(in_price, unit_ratio),
  retail_price: priceOfUnit(retail, unit_ratio),
  came_at: priceOfUnit(came_at, unit_ratio),
})

/** Every form that brings goods in `asks` this before it sends prices that may be mistyped. `usual` says whose the other price is. */
export function askOfPrices(lines: readonly PricedLine[], usual?: string) {
  const far = farPrices(lines, usual)
  return far && `请核对单价：\n${far}\n确定提交吗？`
}
