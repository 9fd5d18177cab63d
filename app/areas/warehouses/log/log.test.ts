import { expect, test } from 'vitest'
import { modalText, openApp, path, seen, settle, tap } from '@/app/testing/app'
import { paths } from '../paths'

test('the log opens on all warehouses, a search keeps to them, and a row leads to its record', async () => {
  const { requests, ask } = await openApp(paths.movements)
  const asked = () => requests.filter((each) => each.path === '/api/warehouse/all_log').map(({ body }) => [body.in_out, !!body.wid])
  await tap('出库')
  document.querySelector<HTMLElement>('[role=tablist] ~ main > div:not([style*=none]) article')!.click()
  await settle()
  const [newest] = ask('/api/warehouse/all_log', { in_out: '2', page: 1 }).data
  expect([path(), seen()]).toEqual([paths.stockOut, expect.stringContaining(`商品${newest!.goods_name}`)])

  await tap('返回')
  await tap('筛选')
  await tap('确定')
  expect(asked()).toEqual([
    ['1', false],
    ['2', false],
    ['2', false],
  ])
})

test('a record without its id says so, and its way back is the log', async () => {
  const { restart } = await openApp()
  await restart(paths.stockIn)
  expect(modalText()).toBe('请返回上一页再进来')
  await tap('确定')
  await tap('返回')
  expect(path()).toBe(paths.movements)
})
