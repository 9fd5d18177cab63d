// The country's provinces, cities and districts. Their ids are stored in addresses, so they never change.
import { areaList } from '@vant/area-data'

export interface Region {
  region_id: number
  region_name: string
}

export const COUNTRY = 1
const FIRST_PROVINCE = 2
/** The first city of 北京 has been 52 in every address that was ever written. */
const FIRST_CITY = { code: 110100, id: 52 }

const provinces = Object.keys(areaList.province_list)

/** Provinces are counted; a city or district bears its official number. */
const idOf = (code: string) => {
  if (code.endsWith('0000')) return FIRST_PROVINCE + provinces.indexOf(code)
  return Number(code) === FIRST_CITY.code ? FIRST_CITY.id : Number(code)
}

const children = new Map<number, Region[]>([[0, [{ region_id: COUNTRY, region_name: '中国' }]]])
const names = new Map<number, string>()

function place(parent: number, code: string, region_name: string) {
  const region_id = idOf(code)
  names.set(region_id, region_name)
  const siblings = children.get(parent)
  if (siblings) siblings.push({ region_id, region_name })
  else children.set(parent, [{ region_id, region_name }])
}
for (const [code, name] of Object.entries(areaList.province_list)) place(COUNTRY, code, name)
for (const [code, name] of Object.entries(areaList.city_list)) place(idOf(`${code.slice(0, 2)}0000`), code, name)
for (const [code, name] of Object.entries(areaList.county_list)) place(idOf(`${code.slice(0, 4)}00`), code, name)

export const regionsUnder = (region_id: number): Region[] => children.get(region_id) ?? []

/** The name of a province, city or district; empty where there is none. */
const regionName = (region_id: unknown): string => names.get(Number(region_id)) ?? ''

/** Several regions as one text: "广东省深圳市南山区". A city that is a province of its own is named once. */
export const regionText = (...ids: unknown[]): string => [...new Set(ids.map(regionName))].join('')

/** An address with its region before it, of which it may name a part already. */
export function placedIn(region: string, address: string): string {
  for (let at = 0; at < region.length - 1; at++) if (address.startsWith(region.slice(at))) return region.slice(0, at) + address
  return region + address
}
