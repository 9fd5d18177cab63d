import { inRed } from '@/app/platform/dialogs'

/** Something that can be done with what a card shows. */
export interface Action {
  name: string
  run: () => unknown
  /** false keeps it away */
  when?: boolean
  /**
   * `main` is the next step of a document: blue and at the thumb. `refuse` stands beside it, outlined in red. What is `rare` stands
   * under "…", and so does what loses something: `danger`. Both that and a refusal are asked in red.
   */
  look?: 'main' | 'refuse' | 'danger' | 'rare'
  disabled?: boolean
}

/** All that the card of a plain record offers. */
export const deleteAndEdit = <T>(row: T, remove: (row: T) => unknown, edit: (row: T) => unknown): Action[] => [
  { name: '删除', look: 'danger', run: () => remove(row) },
  { name: '编辑', run: () => edit(row) },
]

export const possible = (actions: Action[]) => actions.filter(({ when }) => when !== false)

export const perform = ({ run, look }: Action) => (look === 'refuse' || look === 'danger' ? inRed(run) : run())

/** Three buttons fit the smallest phone, "…" among them: the main one, last, and the first of the others. The rest folds away. */
export function arrange(actions: Action[]) {
  const all = possible(actions)
  // "…" with nothing else beside it would only be a further tap.
  if (all.length === 1) return { buttons: all, folded: [] }
  const main = all.filter(({ look }) => look === 'main').slice(0, 1)
  const beside = all.filter(({ look }) => !look || look === 'refuse')
  const folds = main.length + beside.length < all.length || all.length > 3
  const buttons = [...beside.slice(0, (folds ? 2 : 3) - main.length), ...main]
  const folded = all.filter((each) => !buttons.includes(each))
  return { buttons, folded: [false, true].flatMap((last) => folded.filter(({ look }) => (look === 'danger') === last)) }
}
