// No log of the books is ever changed, so what was added up once stays true: asking again adds only the entries that have come since.
import type { Call } from '../core/endpoints'
import type { Kind, Records, Store } from '../core/store'

type Grouping = Parameters<Records['totals']>[1]
type Total = Record<string, number>
interface Reached {
  /** the newest entry that is counted */
  id: number
  totals: Map<string, Total>
}

const MOST_KEPT = 600
/** With more new entries than this, the index is the shorter way. */
const MOST_ADDED = 2000
const kept = new WeakMap<Store, Map<string, Reached>>()

/**
 * `records.totals` for a log, in no order and without a limit. For conditions on the log's own columns: what `among` finds can
 * change. The rows are kept, so leave them as they are.
 */
export const runningTotals = ({ records, service }: Pick<Call, 'records' | 'service'>) =>
  ((log: Kind, grouping: Grouping) => {
    if (!kept.has(service.store)) kept.set(service.store, new Map())
    const questions = kept.get(service.store)!
    const question = JSON.stringify([records.company, log.name, grouping])
    const newest = (records.first(log) as { id: number } | undefined)?.id ?? 0
    const before = questions.get(question)
    const goesOn = before && newest >= before.id && newest - before.id <= MOST_ADDED
    const totals = goesOn ? before.totals : new Map<string, Total>()

    if (!goesOn || newest > before.id) {
      // The ids of entries that are rolled back are given out again, so nothing else would tell that they have gone.
      service.store.onRollback(() => questions.delete(question))
      const id = goesOn ? Array.from({ length: newest - before.id }, (_, at) => newest - at) : undefined
      const { by = [], sums = {}, where } = grouping
      for (const added of records.totals(log, { ...grouping, where: { ...where, id } }) as unknown as Total[]) {
        const group = JSON.stringify([added.period, ...by.map((column) => added[column])])
        for (const name of ['count', ...Object.keys(sums)]) added[name]! += totals.get(group)?.[name] ?? 0
        totals.set(group, added)
      }
    }

    // What has not been asked for the longest time goes first.
    questions.delete(question)
    questions.set(question, { id: newest, totals })
    if (questions.size > MOST_KEPT) questions.delete(questions.keys().next().value!)
    return [...totals.values()]
  }) as unknown as Records['totals']

const read = new WeakMap<Store, Map<string, { newest: string; found: unknown }>>()

/** What is read of several logs together, which no running total can hold: kept until one of them has a new entry. */
export function untilBooked<T>({ records, service }: Pick<Call, 'records' | 'service'>, question: string, logs: Kind[], ask: () => T): T {
  if (!read.has(service.store)) read.set(service.store, new Map())
  const known = read.get(service.store)!
  const key = `${records.company} ${question}`
  const newest = logs.map((log) => (records.first(log) as { id: number } | undefined)?.id).join()
  const before = known.get(key)
  if (before?.newest === newest) return before.found as T
  const found = ask()
  service.store.onRollback(() => known.delete(key))
  known.delete(key)
  known.set(key, { newest, found })
  if (known.size > MOST_KEPT) known.delete(known.keys().next().value!)
  return found
}
