import { isDeepStrictEqual } from 'node:util'
import { clock } from './clock'
import type { Kind, Records, Where } from './store'

interface Written {
  add_time: string
  /** where people choose `add_time` themselves */
  written_at?: string
}

/**
 * What the same request wrote within the last minute: asking again is then a tap whose answer got lost. A colleague may have
 * written another record in between.
 */
export const justWritten = <T extends Written>(records: Records, kind: Kind<T>, where: Where, request: Partial<T>): T | undefined =>
  records
    .find(kind, { where, limit: 20 })
    .filter(({ written_at, add_time }) => clock.justNow(written_at ?? add_time))
    .find((each) => Object.entries(request).every(([name, value]) => isDeepStrictEqual(each[name as keyof T], value)))
