// Where a place lies on the map that web maps share: the whole world is one square of 256 × 2^zoom points.
import type { Position } from '@/app/platform/device'

export const TILE = 256
const { PI, cos, log, tan, atan, sinh, floor, log2 } = Math

export function toPoint({ latitude, longitude }: Position, zoom: number) {
  const world = TILE * 2 ** zoom
  const angle = (latitude * PI) / 180
  return { x: ((longitude + 180) / 360) * world, y: ((1 - log(tan(angle) + 1 / cos(angle)) / PI) / 2) * world }
}

export function toPosition({ x, y }: { x: number; y: number }, zoom: number): Position {
  const world = TILE * 2 ** zoom
  return { latitude: (atan(sinh(PI * (1 - (2 * y) / world))) * 180) / PI, longitude: (x / world) * 360 - 180 }
}

export const metresPerPoint = ({ latitude }: Position, zoom: number) => (40_075_017 * cos((latitude * PI) / 180)) / (TILE * 2 ** zoom)

/** The closest zoom at which so many metres stay within so many points. */
export const zoomFor = (place: Position, metres: number, points: number) =>
  Math.min(18, Math.max(3, floor(log2((points / metres) * metresPerPoint(place, 0)))))
