// What `ChoiceChips`, `ListChoice` and the filters of lists offer.
import { shallowRef } from 'vue'
import { askRows, type Path, type RowOf, type Sent } from '@/app/shell/request'
import { rowsOf } from '@/contract/envelope'

export interface Choice<V extends string | number = string | number> {
  value: V
  name: string
  /** steps below the top of a tree */
  depth?: number
}

/** A table of codes as what a form or a filter offers. */
export const choicesOf = (table: Record<string, string>): Choice<string>[] =>
  Object.entries(table).map(([value, name]) => ({ value, name }))

/** A list of the service as choices: `value` and `name` are the fields that hold a row's id and its name. */
export async function choicesFrom<P extends Path, V extends keyof RowOf<P>>(path: P, value: V, name: keyof RowOf<P>, fields?: Sent<P>) {
  const found = rowsOf(await askRows<RowOf<P>>(path as never, fields))
  return found.map((row) => ({ value: row[value], name: row[name] }) as Choice<RowOf<P>[V] & (string | number)>)
}

/** The same for a form that goes on without them: empty until they have arrived. */
export function useChoicesFrom<P extends Path, V extends keyof RowOf<P>>(...from: Parameters<typeof choicesFrom<P, V>>) {
  const choices = shallowRef<Awaited<ReturnType<typeof choicesFrom<P, V>>>>([])
  choicesFrom(...from).then(
    (found) => (choices.value = found),
    () => {},
  )
  return choices
}
