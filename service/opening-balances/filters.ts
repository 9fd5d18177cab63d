// What the lists of this area are narrowed by. An empty field asks for nothing.
import { day, type Field, text, whole } from '../core/fields'

/** A code or an id; undefined where none is chosen. */
export const chosen =
  (label: string): Field<number | undefined> =>
  (value, name) =>
    whole(label)(value, name) || undefined

export const KEY_AND_DAYS = { key: text('关键字'), start: day('开始时间'), end: day('结束时间') }

/** The alternatives that one of the columns has the text in it. */
export const inAny = <Column extends string>(has: string, ...columns: Column[]) =>
  has ? columns.map((column) => ({ [column]: { has } }) as Partial<Record<Column, { has: string }>>) : undefined
