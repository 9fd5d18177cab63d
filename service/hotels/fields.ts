// What hotels, rooms and scenic spots read alike.
import { choiceOf, type Field } from '../core/fields'

type Codes = { value: string; name: string }[]

/** One of a table's codes, or the empty text. */
export function codeOf(codes: Codes, label: string): Field<number | ''> {
  const read = choiceOf(codes, label)
  return (value, name) => Number(read(value, name)) || ''
}

export const nameOf = (codes: Codes, code: number | '') => codes.find(({ value }) => value === String(code))?.name ?? ''
