// The three fields in which a request names a region.
import { type Field, id, refuse, type Values } from '../core/fields'
import { COUNTRY, regionsUnder } from './regions'

const region: Field<number | ''> = (value, name) => id('区域')(value, name) || ''
export const regionFields = { province_id: region, city_id: region, district_id: region }

/** Each region that is given lies in the one before it. */
export function checkRegion({ province_id, city_id, district_id }: Values<typeof regionFields>) {
  const way: (number | '')[] = [COUNTRY, province_id, city_id, district_id]
  const fits = (own: number | '', at: number) => !at || !own || regionsUnder(way[at - 1] || -1).some(({ region_id }) => region_id === own)
  if (!way.every(fits)) refuse('所选区域不正确')
}
