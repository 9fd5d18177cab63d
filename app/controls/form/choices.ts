// What `ChoiceChips`, `ListChoice` and the filters of lists offer.
import { onScopeDispose, shallowRef } from 'vue'
import { askService, type Path, type RowOf, type Sent } from '@/app/shell/request'
import { type ReplyEnvelope, rowsOf } from '@/contract/envelope'

export interface Choice<V extends string | number = string | number> {
  value: V
  name: string
  /** steps below the top of a tree */
  depth?: number
}

/** A table of codes as what a form or a filter offers. */
export const choicesOf = (table: Record<string, string>): Choice<string>[] =>
  Object.entries(table).map(([value, name]) => ({ value, name }))

/** The same where the codes travel as numbers. */
export const numbered = (table: Record<string, string>): Choice<number>[] =>
  choicesOf(table).map(({ value, name }) => ({ value: Number(value), name }))

/** Words that are their own codes. */
export const asChoices = (names: readonly string[]): Choice<string>[] => names.map((name) => ({ value: name, name }))

export const YES_NO = [
  { value: '1', name: '是' },
  { value: '0', name: '否' },
] as const

/** What a code reads as, whether it came as a text or as a number; empty for one that is not among the choices. */
export const nameIn = (choices: readonly Choice[], code: unknown) => choices.find(({ value }) => String(value) === String(code))?.name ?? ''

interface Branch {
  cat_id: number
  cat_name: string
  son?: Branch[]
}

/** A tree of categories, each followed by those under it. */
export const categoryChoices = (branches: Branch[], depth = 0): Choice<number>[] =>
  branches.flatMap(({ cat_id, cat_name, son = [] }) => [{ value: cat_id, name: cat_name, depth }, ...categoryChoices(son, depth + 1)])

/** A list of the service as choices: `value` and `name` are the fields that hold a row's id and its name. */
export async function choicesFrom<P extends Path, V extends keyof RowOf<P>>(path: P, value: V, name: keyof RowOf<P>, fields?: Sent<P>) {
  const found = rowsOf((await askService(path, fields)) as ReplyEnvelope<RowOf<P>[]>)
  return found.map((row) => ({ value: row[value], name: row[name] }) as Choice<RowOf<P>[V] & (string | number)>)
}

/** Stands for choices that have not arrived: nobody knows yet whether there are any. */
export const NOT_ARRIVED: Choice<never>[] = []

/** The same for a form that goes on without them. Where they do not arrive, the next touch asks again. */
export function useChoicesFrom<P extends Path, V extends keyof RowOf<P>>(...from: Parameters<typeof choicesFrom<P, V>>) {
  const choices = shallowRef<Awaited<ReturnType<typeof choicesFrom<P, V>>>>(NOT_ARRIVED)
  let left = false
  const ask = () =>
    choicesFrom(...from).then(
      (found) => (choices.value = found),
      () => left || document.addEventListener('pointerdown', ask, { once: true, capture: true }),
    )
  void ask()
  onScopeDispose(() => {
    left = true
    document.removeEventListener('pointerdown', ask, { capture: true })
  })
  return choices
}
