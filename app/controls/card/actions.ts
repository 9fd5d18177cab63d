/** Something that can be done with what a card shows. */
export interface Action {
  name: string
  run: () => unknown
  /** false keeps it away */
  when?: boolean
  /** `main` is blue and at the thumb, `danger` outlined in red, `rare` always under "…" */
  look?: 'main' | 'danger' | 'rare'
  disabled?: boolean
}

/** All that the card of a plain record offers. */
export const deleteAndEdit = <T>(row: T, remove: (row: T) => unknown, edit: (row: T) => unknown): Action[] => [
  { name: '删除', look: 'danger', run: () => remove(row) },
  { name: '编辑', run: () => edit(row) },
]

export const possible = (actions: Action[]) => actions.filter(({ when }) => when !== false)

/** Three buttons fit the smallest phone: the main one, last, and the first of the others. The rest folds away. */
export function arrange(actions: Action[]) {
  const all = possible(actions)
  const main = all.filter(({ look }) => look === 'main').slice(0, 1)
  const beside = all.filter((each) => each.look !== 'rare' && each !== main[0]).slice(0, 3 - main.length)
  const buttons = [...beside, ...main]
  return { buttons, folded: all.filter((each) => !buttons.includes(each)) }
}
