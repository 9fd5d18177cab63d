import { expect, test } from 'vitest'
import { find, modalText, openApp, seen, settle, tap, type } from '@/app/testing/app'
import { askThenSend, confirm, dialogs, modal, toast } from './dialogs'

const typed = () => (find('请输入原因') as HTMLTextAreaElement).value

test('a question with a field stays as it is until its answer is stored', async () => {
  await openApp()
  const sent: string[] = []
  const outcomes: (() => Promise<boolean>)[] = [
    async () => {
      void modal({ content: '库存不足', cancel: false, confirmText: '知道了' })
      return false
    },
    () => Promise.reject(new Error('no answer')),
    async () => true,
  ]
  const done = askThenSend({ title: '申请修改', input: '请输入原因' }, (text) => (sent.push(text), outcomes.shift()!()))
  await settle()
  await type('请输入原因', '数量错了')
  await tap('确定')
  // What is said about it stands above it.
  expect(seen()).toContain('库存不足')
  await tap('知道了')
  await expect(dialogs.modals[0]!.answer({ confirm: true, text: typed() })).rejects.toThrow('no answer')
  expect(typed()).toBe('数量错了')
  await tap('确定')
  expect([await done, dialogs.modals, sent]).toEqual([true, [], Array(3).fill('数量错了')])
})

test('what is asked is the largest line, and its reasons stand below', async () => {
  await openApp()
  const shown = async (content: string) => {
    const answered = confirm(content)
    await settle()
    const lines = ['h3', 'p'].map((line) => document.querySelector(`.modal ${line}`)?.textContent)
    await tap('确定')
    await answered
    return lines
  }
  expect(await shown('商品不足。仍要保存吗？')).toEqual(['仍要保存吗？', '商品不足。'])
  expect(await shown('确定删除“一号。仓”吗？')).toEqual(['确定删除“一号。仓”吗？', undefined])
  expect(await shown('保存成功')).toEqual(['提示', '保存成功'])
})

test('whoever turns back while it is being sent still learns that it was stored; a second tap sends nothing', async () => {
  await openApp()
  let store = (_: boolean) => {}
  let times = 0
  const done = askThenSend({ input: '请输入原因' }, () => new Promise((resolve) => ((store = resolve), times++)))
  await settle()
  await tap('确定')
  void dialogs.modals[0]!.answer({ confirm: true, text: '' })
  await tap('取消')
  expect(dialogs.modals).toEqual([])
  store(true)
  expect([await done, times]).toEqual([true, 1])
})

test('what cannot be taken is not sent: it stays in its field, with the reason below until it changes', async () => {
  await openApp()
  const sent: string[] = []
  const check = (text: string) => !Number(text) && '请输入数字'
  const done = askThenSend({ input: '价格', decimal: true, text: '1', check }, async (text) => !!sent.push(text))
  await settle()
  await type('价格', '十二')
  await tap('确定')
  expect([sent, (find('价格') as HTMLInputElement).value, seen()]).toEqual([[], '十二', expect.stringContaining('请输入数字')])
  await type('价格', '12')
  expect(document.querySelector('.modal')!.textContent).not.toContain('请输入数字')
  await tap('确定')
  expect([await done, sent]).toEqual([true, ['12']])
})

test('a price whose answer got lost is no colleague’s, though the service writes it otherwise', async () => {
  await openApp()
  let stored = '8.00'
  const outcomes = [() => Promise.reject(new Error('no answer')), async () => true]
  const done = askThenSend({ input: '价格', decimal: true, text: stored, now: async () => stored }, () => {
    stored = '7.00'
    return outcomes.shift()!()
  })
  await settle()
  await expect(dialogs.modals[0]!.answer({ confirm: true, text: '7' })).rejects.toThrow('no answer')
  await dialogs.modals[0]!.answer({ confirm: true, text: '7' })
  expect(dialogs.modals).toEqual([])
  expect(await done).toBe(true)
})

test('a message stands until it can be read', async () => {
  await openApp()
  const standsAfter = async (ms: number, message: string) => {
    toast(message, { ms: 1000 })
    await settle(ms)
    return !!dialogs.toast
  }
  expect(await standsAfter(1100, '保存成功')).toBe(false)
  expect(await standsAfter(4000, '已停用。还有3份申请等他审批，请申请人改选审批人：张三的请假、李四的报销、钱芳的加班')).toBe(true)
  // What takes longer stays until somebody has closed it.
  toast('先改单价，再改数量，然后重新提交。'.repeat(4))
  await settle(60_000)
  expect([dialogs.toast, modalText()]).toEqual([undefined, expect.stringContaining('然后重新提交')])
})
