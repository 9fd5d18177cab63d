// The time of a document: forms know the day or the minute, and an unchanged one keeps its hour.
import { clock } from './clock'

interface Dated {
  add_time: string
  written_at: string
}

export const timeOn = (chosen: string | undefined, stored: string) =>
  !chosen || stored.startsWith(chosen) ? stored : chosen + clock.now().slice(chosen.length)

/** What somebody chose for a plan; empty where it has only the day on which it was written. */
export const chosenTime = ({ add_time, written_at }: Dated) => (add_time.slice(0, 10) === written_at.slice(0, 10) ? '' : add_time)

/** An order begins when it is no plan any more, unless somebody chose its time. */
export function timesOfPlan(stored: Dated, isPlan: boolean, chosen = chosenTime(stored)): Dated {
  const written_at = isPlan ? stored.written_at : clock.now()
  return { add_time: chosen ? timeOn(chosen, stored.add_time) : written_at, written_at }
}
