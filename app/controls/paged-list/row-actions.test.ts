import { expect, test } from 'vitest'
import { dialogs } from '@/app/platform/dialogs'
import { usePagedList } from './paged-list'
import { useRowActions, useTicks } from './row-actions'

interface Gift {
  id: number
  is_open: number
  show?: boolean
}

async function openList(count: number) {
  const server = Array.from({ length: count }, (_, at): Gift => ({ id: at + 1, is_open: 0 }))
  const list = usePagedList<Gift>(async () => ({ status: 1, msg: '', data: server }), { id: ({ id }) => id, whole: true })
  await list.reset()
  const sent: number[][] = []
  const send = (status: number, ...ids: number[]) => {
    sent.push(ids)
    if (status !== -1)
      for (const id of ids)
        server.splice(
          server.findIndex((row) => row.id === id),
          1,
        )
    return Promise.resolve({ status, msg: status === -1 ? '不能删除' : '删除成功', data: '' })
  }
  return { list, sent, send, ids: () => list.rows.value.map(({ id }) => id), ...useRowActions(list), ...useTicks(list) }
}
const settled = () => new Promise((done) => setTimeout(done))
const answer = (confirm: boolean) => dialogs.modals[0]!.answer({ confirm, text: '' })

test('rows go alone or together once the user agrees and the service has done it', async () => {
  const { list, sent, send, ids, act, isBusy, ticked, tick } = await openList(8)
  const [first, second, third] = list.rows.value as [Gift, Gift, Gift]
  const remove = (row: Gift, status = 0) => act(row, { question: '确定删除?', send: () => send(status, row.id) })

  const refused = remove(first, -1)
  expect([isBusy(first), await remove(first)]).toEqual([true, false])
  answer(true)
  expect([await refused, dialogs.toast?.message, ids().length]).toEqual([false, '不能删除', 8])

  const declined = remove(first)
  answer(false)
  await declined
  const done = remove(first)
  answer(true)
  await done
  expect([sent, ids()]).toEqual([
    [[1], [1]],
    [2, 3, 4, 5, 6, 7, 8],
  ])

  const removeTicked = () => act(ticked.value, { none: '请先选择活动', send: () => send(1, ...ticked.value.map(({ id }) => id)) })
  await removeTicked()
  expect(dialogs.toast?.message).toBe('请先选择活动')
  tick(second)
  tick(third)
  await removeTicked()
  expect([sent.at(-1), ids()]).toEqual([
    [2, 3],
    [4, 5, 6, 7, 8],
  ])
})

test('a switched row shows its new state and stays', async () => {
  const { list, act } = await openList(2)
  await act(list.rows.value[1]!, { send: async () => ({ status: 1, msg: '已开启', data: '' }), change: { is_open: 1 } })
  expect(list.rows.value).toEqual([
    { id: 1, is_open: 0 },
    { id: 2, is_open: 1 },
  ])
})

test('a row that a colleague was quicker with leaves the list with the refusal', async () => {
  const { list, send, ids, act } = await openList(6)
  const first = list.rows.value[0]!
  await send(1, first.id)
  await act(first, { send: () => send(-1) })
  await Promise.resolve()
  expect([dialogs.toast?.message, ids()]).toEqual(['不能删除', [2, 3, 4, 5, 6]])

  const [second] = list.rows.value
  const refused = act(second!, { question: { title: '确定拒绝吗？', input: '请输入拒绝原因' }, send: () => send(-1) })
  answer(true)
  await settled()
  expect(dialogs.modals).toHaveLength(1)
  await send(1, second!.id)
  answer(true)
  expect([await refused, dialogs.modals, ids()]).toEqual([false, [], [3, 4, 5, 6]])
})
