/*
 * Mounts the search header on a page of its own and listens on the app-wide bus to the filters it
 * sends. The page is opened first with `scanCodeShow` false and then, after a restart, with it
 * true, so that the same scanned value is seen passed over and then taken. The searches gather in
 * `sent`, and the expectations read it by position, so their order matters.
 */
import { expect, test } from 'vitest'
import { type Component, h } from 'vue'
import { $bus } from '@/app/platform/events'
import { registerPages } from '@/app/platform/page-stack'
import { find, openApp, seen, settle, tap } from '@/app/testing/app'
import { rowsOf } from '@/contract/envelope'
import SearchHeader from './SearchHeader.vue'

test('the search header sends its filter and takes a scanned one only when it is told to', async () => {
  const sent: object[] = []
  const end = $bus.on('SendSearchData', (filter: object) => sent.push(filter))
  const header = (scanCodeShow: boolean): Component => ({ render: () => h(SearchHeader, { scanCodeShow }) })
  const { ask, open, restart } = await openApp()
  registerPages([{ 'test/scan': async () => ({ default: header(false) }) }], async () => ({ default: header(false) }))
  await open('test/scan')
  const empty = { goods_name: '', cat_id: '', brand_id: '', goods_attr: '', product_sn: '', select_wid: '', goods_sn: '', w_id: '' }
  $bus.emit('scanCodeValue', { ...empty, goods_sn: '690' })
  await tap('搜索')
  expect(sent).toEqual([empty])

  // The first warehouse row must not be offered by the picker, so the second is the one chosen;
  // its `w_id` is what the filter carries, not its name.
  const [all, warehouse] = rowsOf(ask<{ w_id: number; w_name: string }[]>('/api/warehouse/warehouse_list', { page: 1 }))
  await tap('请选择仓库')
  expect(seen()).not.toContain(all!.w_name)
  await tap(warehouse!.w_name)
  const name = find('商品名称:').querySelector('input')!
  name.value = '啤酒'
  name.dispatchEvent(new Event('input'))
  await settle()
  await tap('搜索')
  expect(sent[1]).toEqual({ ...empty, goods_name: '啤酒', w_id: warehouse!.w_id })

  registerPages([{ 'test/scanned': async () => ({ default: header(true) }) }], async () => ({ default: header(true) }))
  await restart('test/scanned')
  $bus.emit('scanCodeValue', { ...empty, goods_sn: '690' })
  await tap('搜索')
  expect(sent[2]).toEqual({ ...empty, goods_sn: '690' })
  end()
})
