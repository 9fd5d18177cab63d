// Activities run and envelopes are issued within a window, until somebody ends them.
import { COMING, ENDED, isBackwards, lastMoment } from '@/contract/marketing'
import { clock } from '../core/clock'
import { refuse } from '../core/fields'
import type { Running } from './tables'

export function checkOrder(start: string, end: string, of = '') {
  if (isBackwards(start, end)) refuse(`${of}开始时间不能大于结束时间`)
}

/** The window as it is stored. */
export function windowOf(start_time: string, end_time: string, of?: string) {
  checkOrder(start_time, end_time, of)
  return { start_time, end_time, closes: lastMoment(end_time) }
}

export function stateOf({ start_time, closes, is_ended }: Running, running: string) {
  const now = clock.now()
  return is_ended || closes < now ? ENDED : start_time > now ? COMING : running
}

// The same as conditions of lists.
export const runningNow = () => ({ is_ended: 0, start_time: { to: clock.now() }, closes: { from: clock.now() } })
export const endedByNow = () => ({ any: [{ is_ended: 1 }, { closes: { below: clock.now() } }] })
