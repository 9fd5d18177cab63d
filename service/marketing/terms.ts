// Readers of the figures of an activity. Each may be left open, which is not the same as 0.
import type { Tier } from '@/contract/marketing'
import { plainNumber, readNumber, toFen, yuan } from '@/contract/money'
import { type Field, number, records, refuse } from '../core/fields'

export const figure =
  (label: string): Field<string> =>
  (value, name) => {
    const read = number(label)(value, name)
    return read !== undefined && read < 0 ? refuse(`${label}不能小于0`) : plainNumber(read)
  }

/** Yuan, to the fen. */
export const amount =
  (label: string): Field<string> =>
  (value, name) => {
    const read = figure(label)(value, name)
    return read && plainNumber(yuan(toFen(read)))
  }

export const isFilled = ({ amount, price }: Tier) => !!(amount || price)

/** "10_90,20_80". A ladder that nobody has touched comes as "_" and stays one empty tier. */
export const ladder: Field<Tier[] | null> = (value, name) => {
  const tiers = records(['amount', 'price'], '价格阶梯')(value, name)
  if (!tiers.some(isFilled)) return tiers.length ? [{ amount: '', price: '' }] : null
  return tiers.map((tier, at) => {
    const label = `第${at + 1}个阶梯的`
    if ([tier.amount, tier.price].some((part) => readNumber(part) === undefined)) refuse(`${label}数量和价格都要填写数字`)
    return { amount: figure(`${label}数量`)(tier.amount, name), price: amount(`${label}价格`)(tier.price, name) }
  })
}
