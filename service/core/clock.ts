import { dateText, timeText } from '@/contract/time'

let fixed: number | undefined

/** The time of the present call. Sample documents are written as of the day they bear. */
export const clock = {
  time: () => fixed ?? Date.now(),
  now: () => timeText(clock.time()),
  today: () => dateText(clock.time()),
  /** Within the last minute. */
  justNow: (time: string) => time > timeText(clock.time() - 60_000),
  at<R>(time: number, work: () => R): R {
    const before = fixed
    fixed = time
    try {
      return work()
    } finally {
      fixed = before
    }
  },
}
