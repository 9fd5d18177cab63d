/*
 * Checks how the actions of a card are laid out and which of them are asked in red. `names` turns
 * an arrangement into two strings, the buttons and what is folded, while the second test performs
 * actions and reads the modals they raise.
 */
import { expect, test } from 'vitest'
import { dialogs, modal } from '@/app/platform/dialogs'
import { type Action, arrange, perform } from './actions'

const action = (name: string, look?: Action['look']): Action => ({ name, look, run: () => void modal({ content: name }) })
const names = (actions: Action[]) => {
  const { buttons, folded } = arrange(actions)
  return [buttons, folded].map((each) => each.map(({ name }) => name).join(' '))
}

test('a card shows three buttons at most and keeps what loses something behind the dots, unless nothing else can be done', () => {
  const remove = action('删除', 'danger')
  expect(names([remove, action('编辑')])).toEqual(['编辑', '删除'])
  expect(names([remove])).toEqual(['删除', ''])
  expect(names([remove, action('拒绝', 'refuse'), action('通过', 'main')])).toEqual(['拒绝 通过', '删除'])
  // Six actions fold, which leaves two places: 到货 takes the last and 编辑 the other. The rest keep
  // their order, except that 删除 goes to the end.
  expect(names([action('到货', 'main'), remove, action('编辑'), action('打印'), action('复制'), action('记录', 'rare')])).toEqual([
    '编辑 到货',
    '打印 复制 记录 删除',
  ])
})

test('losing and refusing are confirmed in red, the next question is not', async () => {
  for (const each of [action('删除', 'danger'), action('拒绝', 'refuse'), action('通过', 'main')]) perform(each)
  expect(dialogs.modals.map(({ danger }) => danger)).toEqual([true, true, false])
  dialogs.modals = []
})
