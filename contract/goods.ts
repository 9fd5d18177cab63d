// What the goods form and the service agree on.
import { readNumber } from './money'

export const WEIGHT_UNITS = ['千克', '克'] as const
export const VOLUME_UNITS = ['m³', 'dm³', 'cm³', 'L', 'mL'] as const

/** The kind of a goods item's specifications; the two kinds exclude each other. */
export const GOODS_TYPES = { none: 0, model: 8, colour: 14 } as const

/** Request and record keys of the prices for customers of one to nine stars. */
export const GRADE_PRICE_KEYS = [
  'price_one',
  'price_two',
  'price_three',
  'price_four',
  'price_five',
  'price_six',
  'price_seven',
  'price_eight',
  'price_nine',
] as const
export type GradePriceKey = (typeof GRADE_PRICE_KEYS)[number]

export const GRADE_NAMES = ['一星', '二星', '三星', '四星', '五星', '六星', '七星', '八星', '九星'].map((star) => `${star}客户`)

/**
 * The price of each grade: its rate times the retail price, with two decimals. A grade without a rate, or any grade while
 * the retail price is no number, has none.
 */
export function gradePrices(retail: unknown, rates: readonly unknown[]): string[] {
  const price = readNumber(retail)
  return rates.map((each) => {
    const rate = readNumber(each)
    return price === undefined || rate === undefined ? '' : (rate * price).toFixed(2)
  })
}
