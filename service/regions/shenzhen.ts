import { COUNTRY, regionsUnder } from './regions'

/** A district of the city where the sample companies are at home. */
export function shenzhen(district: string) {
  let parent = COUNTRY
  const way = ['广东省', '深圳市', district]
  const region = way.map((name) => (parent = regionsUnder(parent).find(({ region_name }) => region_name === name)!.region_id))
  return { region: region.join(','), region_name: way.join('') }
}
