import { expect, test, vi } from 'vitest'
import { sourceOf } from '@/app/shell/source'
import { usePagedList } from './paged-list'

/** A list of numbered rows from which the test removes some, answered in the order that the test wants. */
function rowsOnServer(count: number) {
  const server = Array.from({ length: count }, (_, at): { id: number; state?: string; show?: boolean } => ({ id: at + 1 }))
  const take = (id: number) =>
    server.splice(
      server.findIndex((row) => row.id === id),
      1,
    )
  const asked: number[] = []
  let fail = false
  const list = usePagedList(
    async (page: number) => {
      asked.push(page)
      if (fail) throw new Error('no answer')
      const data = server.slice((page - 1) * 10, page * 10)
      return { status: data.length ? 1 : 0, msg: '', data, last: data.length < 10 || undefined, asRead: () => '' }
    },
    { id: (row) => row.id },
  )
  return { list, server, take, asked, fails: (failing: boolean) => (fail = failing), ids: () => list.rows.value.map((row) => row.id) }
}

test('a page that failed is asked for again, and the end is known', async () => {
  const { list, asked, fails } = rowsOnServer(15)
  await list.reset()
  fails(true)
  await list.next()
  expect(list.note.value).toBe('加载失败，点击重试')
  fails(false)
  await list.next()
  await list.next()
  expect(asked).toEqual([1, 2, 2])
  expect([list.rows.value.length, list.note.value]).toEqual([15, '没有更多数据'])
})

test('scrolling to the end asks again for a page that failed, though not with every bit of the same scroll', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { list, asked, fails } = rowsOnServer(15)
  await list.reset()
  fails(true)
  await list.next()
  list.reachBottom()
  vi.advanceTimersByTime(3000)
  list.reachBottom()
  vi.useRealTimers()
  expect(asked).toEqual([1, 2, 2])
})

test.each(['removed', 'changed'])('rows that the service no longer lists cost no later ones when they are %s', async (how) => {
  const { list, take, ids } = rowsOnServer(25)
  await list.reset()
  for (const gone of [2, 5, 6]) {
    take(gone)
    if (how === 'removed') list.remove(gone)
    else list.change(gone, { state: '已通过' })
  }
  while (!list.ended.value) await list.next()
  const all = Array.from({ length: 25 }, (_, at) => at + 1)
  expect(ids()).toEqual(how === 'removed' ? all.filter((id) => ![2, 5, 6].includes(id)) : all)
})

test('rows that colleagues decided while the list stood open cost no later ones', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { list, take, ids } = rowsOnServer(25)
  await list.reset()
  for (const gone of [2, 5, 6]) take(gone)
  vi.advanceTimersByTime(20_000)
  while (!list.ended.value) await list.next()
  vi.useRealTimers()
  expect(ids()).toEqual(Array.from({ length: 25 }, (_, at) => at + 1).filter((id) => ![2, 5, 6].includes(id)))
})

test('what is there is read again in place: marks and length stay, and a decision made meanwhile holds', async () => {
  const { list, server, take, ids, asked, fails } = rowsOnServer(35)
  await list.reset()
  await list.next()
  list.mark(3, { show: true })
  take(1)
  server[1] = { id: 3, state: '已通过' }
  await list.refresh()
  expect([asked, ids().length, list.find(3)]).toMatchObject([[1, 2, 1, 2], 20, { id: 3, state: '已通过', show: true }])

  const reading = list.refresh()
  take(4)
  list.remove(4)
  await reading
  expect([ids().slice(0, 3), ids().length]).toEqual([[2, 3, 5], 20])

  fails(true)
  await list.refresh()
  expect([ids().length, list.note.value]).toEqual([20, '加载失败，点击重试'])
  fails(false)
  take(2)
  await list.next()
  expect([ids()[0], list.note.value]).toEqual([3, '上拉加载更多数据'])
})

test('a reply that a newer request has overtaken changes nothing', async () => {
  const replies: ((rows: string[]) => void)[] = []
  const list = usePagedList<string>(() => new Promise((resolve) => replies.push((data) => resolve({ status: 1, msg: '', data }))), {
    id: (row) => row,
  })
  void list.reset()
  const second = list.reset()
  replies[1]!(['新'])
  await second
  replies[0]!(['旧'])
  await Promise.resolve()
  expect(list.rows.value).toEqual(['新'])

  const third = list.reset()
  expect([list.rows.value, list.shown.value]).toEqual([[], ['新']])
  replies[2]!([])
  await third
  expect(list.shown.value).toEqual([])
})

test('a row is read again also where new ones have moved it past the pages that were read', async () => {
  const { list, server, take } = rowsOnServer(25)
  await list.reset()
  const [tenth, ninth] = [list.find(10), list.find(9)]
  server.unshift({ id: 26 }, { id: 27 })
  server.find(({ id }) => id === 10)!.state = '已通过'
  take(9)
  expect(await sourceOf(tenth)!.again()).toMatchObject({ id: 10, state: '已通过' })
  expect(await sourceOf(ninth)!.again()).toBeUndefined()
})
