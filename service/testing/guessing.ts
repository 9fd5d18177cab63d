// Requests for an endpoint of which only the declaration is known.
import { vi } from 'vitest'
import { type Field, type Fields, Refusal, type Shape } from '../core/fields'
import { type Kind, Records } from '../core/store'

/** What a field makes of a value, as a text; undefined where it refuses. */
export function reading(field: Field<unknown>, value: unknown, name: string): string | undefined {
  try {
    return JSON.stringify(field(value, name) ?? null)
  } catch (error) {
    return error instanceof Refusal ? undefined : String(error)
  }
}

const line = (length: number, part: string) => Array<string>(length).fill(part).join('_')
export const lines = (part: string) => Array.from({ length: 14 }, (_, more) => line(more + 2, part))
const PLAUSIBLE = ['1', '2026-01-05', '13900001111', ...lines('1'), '/uploads/a.jpg', '2', '0', '']

export type Request = Record<string, unknown>

const OTHERS = ['1', '2', '3', '2026-01-05', '2027-02-06', '13900001112', '字', ...lines('1'), '/uploads/b.jpg', '0', '']

/** Values that a field reads otherwise than the given one. */
export function otherValues(field: Field<unknown>, given: unknown, name: string, more: unknown[] = []) {
  const tried = new Set([undefined, reading(field, given, name)])
  return [...more, ...((field as Shape).choices ?? []), ...OTHERS].filter((value) => {
    const read = reading(field, value, name)
    return value !== undefined && !tried.has(read) && tried.add(read)
  })
}

/** A request with a value in every field that the field lets through. */
export const plausible = (fields: Fields): Request =>
  Object.fromEntries(
    Object.entries(fields).map(([name, field]) => {
      const { choices = [], inner, isList } = field as Shape
      if (inner) return [name, isList ? [plausible(inner)] : plausible(inner)]
      return [name, [...choices.filter(Boolean), ...PLAUSIBLE].find((value) => reading(field, value, name))]
    }),
  )

/** No record has this id or number: the query in which it turns up tells what a field names. */
const TRACER = 7_654_321

/**
 * Betters a request field by field with the ids and numbers of the company's own records, until it is accepted or gets no further.
 * `ask` must take back what it stores. `naming` are the fields that name a record.
 */
export function fitting(fields: Fields, records: Records, ask: (request: Request) => { status: number }) {
  const queries = vi.spyOn(Records.prototype, 'find')
  function tried(request: Request) {
    queries.mockClear()
    const { status } = ask(request)
    // An answer is better than an empty one, and of refusals the one that took more looking up.
    return { request, status, merit: status < 0 ? queries.mock.calls.length : 1e6 + status }
  }

  function namedBy(request: Request, name: string) {
    tried({ ...request, [name]: String(TRACER) })
    const asked = queries.mock.calls.flatMap(([kind, query]) =>
      Object.entries(query?.where ?? {}).flatMap(([column, test]) =>
        [test].flat().some((value) => Number(value) === TRACER) ? [[kind, column === 'id' ? kind.id : column] as [Kind, string]] : [],
      ),
    )
    const values = asked
      .slice(0, 2)
      .flatMap(([kind, column]) =>
        [records, records.shared]
          .flatMap((place) => place.find(kind, { limit: 40 }))
          .map((record) => String((record as Request)[column] ?? '')),
      )
    return [...new Set(values)]
  }

  const full = plausible(fields)
  const sparse = Object.fromEntries(Object.entries(full).filter(([name]) => !reading(fields[name]!, undefined, name)))
  const naming = new Map<string, unknown>()
  const [best] = [sparse, full]
    .map((request) => {
      let best = tried(request)
      for (const name of [...Object.keys(fields), ...Object.keys(fields)]) {
        const named = namedBy(best.request, name)
        if (named.length) naming.set(name, named[0])
        const others = best.status < 0 ? ((fields[name] as Shape).choices ?? [undefined, full[name]]) : []
        for (const value of [...named, ...others]) {
          if (best.status > 0) break
          const next = tried({ ...best.request, [name]: value })
          if (next.merit > best.merit) best = next
        }
      }
      return best
    })
    .reverse()
    .sort((one, other) => other.merit - one.merit)
  queries.mockRestore()
  return { ...best!, naming }
}
