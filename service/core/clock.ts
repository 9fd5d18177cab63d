import { dateText, timeText } from '@/contract/time'

let fixed: number | undefined

/** The time of the present call. Sample documents are written as of the day they bear. */
export const clock = {
  time: () => fixed ?? Date.now(),
  now: () => timeText(clock.time()),
  today: () => dateText(clock.time()),
  /** The day so many days from now; below 0, ago. */
  inDays: (days: number) => dateText(clock.time() + days * 86_400_000),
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
