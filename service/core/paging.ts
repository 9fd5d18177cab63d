import { type Field, refuse, text, whole } from './fields'
import type { Kind } from './kinds'
import type { Conditions, Sorting } from './queries'
import type { Records } from './store'

/** A part of a list, as the store's queries take it. */
export interface Slice {
  limit: number
  offset: number
}

/** That part of a list which was put together outside the store. */
export const pageOf = <T>(all: T[], { offset, limit }: Slice) => all.slice(offset, offset + limit)

/** A page of a list in which some records stand above the others: all that fit the first conditions, then those of the next. */
export function findInTurn<T extends object, C extends string>(
  records: Records,
  kind: Kind<T, string, C>,
  groups: Conditions<NoInfer<C>>[],
  { order, limit, offset }: Slice & { order?: Sorting<NoInfer<C>> },
): T[] {
  const rows: T[] = []
  let skipped = offset
  for (const where of groups) {
    const found = records.find(kind, { where, order, limit: limit - rows.length, offset: skipped })
    rows.push(...found)
    if (rows.length === limit) break
    skipped = found.length ? 0 : Math.max(0, skipped - records.count(kind, where))
  }
  return rows
}

/** How many lines of one document a list carries at most, and how many of all documents of a page. */
export const FIRST_LINES = 100
const LINES_OF_PAGE = 5000

/** The lines of a document, and how many it has. */
export interface DocumentLines<T> {
  lines: T[]
  count: number
}

/** Of a very long document a list carries the first lines only: its details have them all. */
export function firstLines<T extends object>(records: Records, kind: Kind<T>, documents: { id: number }[]) {
  let room = LINES_OF_PAGE
  return documents.map(({ id: order_id }): DocumentLines<T> => {
    const limit = Math.max(1, Math.min(FIRST_LINES, room))
    const lines = records.find(kind, { where: { order_id }, order: ['id'], limit })
    room -= lines.length
    return { lines, count: lines.length < limit ? lines.length : records.count(kind, { order_id }) }
  })
}

const MOST_ROWS = 2000
const LAST_PAGE = 100_000

function upTo(most: number, label: string, value: unknown) {
  const read = whole(label)(value, label)
  return read < 0 || read > most ? refuse(`${label}超出范围`) : read
}

/**
 * The field `page`, counted from 1, which reads the request's `limit` with it; `size` holds where none is sent.
 * `endpoint({ page: paging() }, ({ page }, { records }) => rows(records.find(Cars, { where, ...page })))`
 */
export const paging =
  (size = 10): Field<Slice> =>
  (value, _name, request) => {
    const limit = upTo(MOST_ROWS, '每页条数', request?.limit) || size
    return { limit, offset: ((upTo(LAST_PAGE, '页码', value) || 1) - 1) * limit }
  }

/** The same for lists that are also asked for whole, some with an empty page, some with page "0": then it is undefined. */
export const pagingOrAll =
  (size?: number, all: '' | '0' = ''): Field<Slice | undefined> =>
  (value, name, request) =>
    text('页码')(value, name) === all ? undefined : paging(size)(value, name, request)
