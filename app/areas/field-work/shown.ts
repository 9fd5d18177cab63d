import { numbered } from '@/app/controls/form/choices'
import type { Position } from '@/app/platform/device'
import { clock_type, type Place } from '@/contract/field-work'

export const CLOCK_KINDS = numbered(clock_type)

export const positionOf = ({ lat, lng }: Place): Position => ({ latitude: lat, longitude: lng })

/** Six decimals are a hand's breadth. */
export const degrees = (value: number) => Number(value.toFixed(6))
export const placeText = ({ lat, lng }: Place) => `经度${degrees(lng)}--纬度${degrees(lat)}`
