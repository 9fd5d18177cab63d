import { readNumber, unitPrice } from './money'

/** What one of a line's unit costs and sells for by the goods' own record, and what it came in at last; 0 where nobody has said so. */
export interface UsualPrices {
  card_price: string
  retail_price: string
  came_at: string
}

export interface PricedLine {
  goods_name: string
  unit: string
  /** what one of it comes in at */
  price: string
  card_price: string
  retail_price?: string
  came_at?: string
}

/** A price that is out by half was mistyped, or is that of another unit. */
export const isFarFrom = (price: number, usual: number) => usual > 0 && Math.abs(price - usual) * 2 > Math.min(price, usual)

/**
 * What is sold from stock keeps the price that it came in at. So one that is far from the usual one is asked about, with both; and so is
 * one above what the goods sell for, since the usual one may have been mistyped alike. Fruit costs half as much in its season, and no card
 * says so: whoever pays about what he paid last is not asked again.
 */
export const farPrices = (lines: readonly PricedLine[], usual = '平时进货价') =>
  lines
    .flatMap(({ goods_name, unit, price: typed, card_price, retail_price, came_at }) => {
      const [price, card = 0, retail = 0, last = 0] = [typed, card_price, retail_price, came_at].map(readNumber)
      if (price === undefined || (last > 0 && !isFarFrom(price, last))) return []
      const other = isFarFrom(price, card || last)
        ? `${usual} ${unitPrice(card ? card_price : came_at)}`
        : retail > 0 && price > retail && `零售价只有 ${unitPrice(retail_price)}`
      return other ? `“${goods_name}”每${unit} ${unitPrice(typed)}，${other}` : []
    })
    .join('\n')
