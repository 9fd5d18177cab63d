// What hotels, rooms and scenic spots read alike.
import type { RegionIds } from '@/contract/hotels'
import { type Field, id, oneOf, refuse } from '../core/fields'
import { COUNTRY, regionsUnder } from '../regions/regions'

type Codes = { value: string; name: string }[]

/** One of a table's codes, or the empty text. */
export function codeOf(codes: Codes, label: string): Field<number | ''> {
  const read = oneOf(['', ...codes.map(({ value }) => value)], label)
  return (value, name) => Number(read(value, name)) || ''
}

export const nameOf = (codes: Codes, code: number | '') => codes.find(({ value }) => value === String(code))?.name ?? ''

const region: Field<number | ''> = (value, name) => id('区域')(value, name) || ''
export const regionFields = { province_id: region, city_id: region, district_id: region }

/** Each region that is given lies in the one before it. */
export function checkRegion({ province_id, city_id, district_id }: RegionIds) {
  const way: (number | '')[] = [COUNTRY, province_id, city_id, district_id]
  const fits = (own: number | '', at: number) => !at || !own || regionsUnder(way[at - 1] || -1).some(({ region_id }) => region_id === own)
  if (!way.every(fits)) refuse('所选区域不正确')
}
