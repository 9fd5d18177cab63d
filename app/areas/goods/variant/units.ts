// The units of a specification as one text: "袋_1_46,箱_12_540". The first is the base unit.
import { plainNumber, readNumber } from '@/contract/money'
import { writeList } from '@/contract/underscore-list'

export interface UnitRatio {
  name: string
  /** how many base units one holds */
  rate: string
  price: string
}

export function readUnits(text: string): UnitRatio[] {
  if (!text) return []
  return text.split(',').map((item) => {
    const [name = '', rate = '', price = ''] = item.split('_')
    return { name, rate, price }
  })
}

export const writeUnits = (units: UnitRatio[]) => writeList(units.map(({ name, rate, price }) => [name, rate, price]))

export const isFigure = (text: string) => /^\d*\.?\d{0,10}$/.test(text)

/** A unit costs as much as the base units in it, until another price is typed. */
export function priceOf(rate: string, shop_price: string): string {
  const [count, price] = [readNumber(rate), readNumber(shop_price)]
  return count === undefined || price === undefined ? '' : plainNumber(count * price)
}
