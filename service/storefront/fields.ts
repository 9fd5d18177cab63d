import { type Field, oneOf } from '../core/fields'

/** The number of one of a table's entries; 0 where the field is empty. */
export function numberIn(table: object, label: string): Field<number> {
  const read = oneOf(['', ...Object.keys(table)], label)
  return Object.assign((value: unknown, name: string) => Number(read(value, name)), read)
}
