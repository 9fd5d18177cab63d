// What `ChoiceChips`, `ListChoice` and the filters of lists offer.
import { shallowRef } from 'vue'
import { askService } from '@/app/shell/request'
import { rowsOf } from '@/contract/envelope'

export interface Choice<V extends string | number = string | number> {
  value: V
  name: string
  /** steps below the top of a tree */
  depth?: number
}

/** A list of the service as choices: `value` and `name` are the fields that hold a row's id and its name. */
export const choicesFrom = async <V extends string | number = number>(path: string, value: string, name: string, fields?: object) =>
  rowsOf(await askService<Record<string, never>[]>(path, fields)).map((row): Choice<V> => ({ value: row[value]!, name: row[name]! }))

/** The same for a form that goes on without them: empty until they have arrived. */
export function useChoicesFrom(...from: Parameters<typeof choicesFrom>) {
  const choices = shallowRef<Choice<number>[]>([])
  choicesFrom(...from).then(
    (found) => (choices.value = found),
    () => {},
  )
  return choices
}
