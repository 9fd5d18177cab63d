import type { Place } from '@/contract/field-work'
import { number, refuse, type Values } from '../core/fields'

export const placeFields = { lng: number('经度'), lat: number('纬度') }

/** 0, 0 is what a phone holds before it knows where it is. */
export function placeOf({ lat = 0, lng = 0 }: Values<typeof placeFields>, missing: string): Place {
  if (!lat && !lng) refuse(missing)
  if (Math.abs(lat) > 90 || Math.abs(lng) > 180) refuse('经纬度不正确')
  return { lat, lng }
}

const EARTH_RADIUS = 6_371_000
const radians = (degrees: number) => (degrees * Math.PI) / 180

/** Whole metres over the earth's surface. */
export function metresBetween(from: Place, to: Place): number {
  const north = Math.sin(radians(to.lat - from.lat) / 2) ** 2
  const east = Math.sin(radians(to.lng - from.lng) / 2) ** 2 * Math.cos(radians(from.lat)) * Math.cos(radians(to.lat))
  return Math.round(2 * EARTH_RADIUS * Math.asin(Math.min(1, Math.sqrt(north + east))))
}
