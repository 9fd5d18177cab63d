import { expect, test } from 'vitest'
import { type Component, h, ref } from 'vue'
import { registerPages } from '@/app/platform/page-stack'
import { openApp, seen, settle, tap, toastText, type } from '@/app/testing/app'
import PpCombox from './PpCombox.vue'
import PpList from './PpList.vue'

async function openPage(render: () => unknown, { stubs = {} as Record<string, (body: Record<string, unknown>) => unknown> } = {}) {
  const page: Component = { setup: () => render }
  registerPages([{ 'test/control': async () => ({ default: page }) }], async () => ({ default: page }))
  const app = await openApp()
  Object.assign(app.stubs, stubs)
  await app.open('test/control')
  return app
}

test('a combo box tells its text after a pause, and the key only of a chosen row', async () => {
  const told: unknown[] = []
  const value = ref('好邻居便利店')
  await openPage(() =>
    h(PpCombox<{ id: number; name: string }>, {
      value: value.value,
      list: [
        { id: 3, name: '福满园酒楼' },
        { id: 4, name: '福满园食堂' },
      ],
      showName: 'name',
      customKey: 'id',
      placeholder: '客户',
      onInput: (text: string) => told.push((value.value = text)),
      onGetKey: (key: unknown) => told.push(key),
      onSearch: (typed: unknown) => told.push(typed),
    }),
  )
  const field = document.querySelector<HTMLInputElement>('[placeholder="客户"]')!
  const write = async (text: string) => {
    field.value = text
    field.dispatchEvent(new Event('input'))
    await settle()
  }
  field.focus()
  await write('福')
  await write('福满')
  await settle(520)
  expect(told.splice(0)).toEqual(['', '', '福满', true])
  await settle(700)
  await tap('福满园酒楼')
  expect(told.splice(0)).toEqual([3, '福满园酒楼', true])
  // Who saves right after typing loses no letter.
  await type('客户', '新客户')
  expect(told.splice(0)).toEqual(['', '新客户', true])
  await tap('清空')
  expect(told).toEqual(['', '', ''])
})

test('a list loads page by page, starts again with new options and keeps its rows when a page fails', async () => {
  const options = ref({ keyword: '' })
  const asked: unknown[] = []
  let fails = false
  await openPage(
    () =>
      h(
        PpList<string>,
        { url: '/api/test/rows' as never, options: { ...options.value }, maxCount: '5' },
        { item: ({ item }: { item: string }) => item },
      ),
    {
      stubs: {
        '/api/test/rows': ({ page, keyword }) => {
          asked.push([page, keyword])
          if (fails) return { status: 2, msg: '', data: '' }
          return { status: 0, msg: '', data: Array.from({ length: page === 1 ? 5 : 2 }, (_, at) => `${keyword}第${page}页${at}；`) }
        },
      },
    },
  )
  fails = true
  await tap('上拉加载更多数据')
  expect([toastText(), seen().includes('第1页4')]).toEqual(['出现错误!', true])
  fails = false
  await tap('加载失败，点击重试')
  expect(seen()).toContain('没有更多数据')
  options.value = { keyword: '酒' }
  await settle()
  expect(seen()).not.toContain('第2页')
  expect(asked).toEqual([
    [1, ''],
    [2, ''],
    [2, ''],
    [1, '酒'],
  ])
})
