// What the lists of this area are narrowed by. An empty field asks for nothing.
import { day, type Field, text, whole } from '../core/fields'

/** A code or an id; undefined where none is chosen. */
export const chosen =
  (label: string): Field<number | undefined> =>
  (value, name) =>
    whole(label)(value, name) || undefined

export const KEY_AND_DAYS = { key: text('关键字'), start: day('开始时间'), end: day('结束时间') }
