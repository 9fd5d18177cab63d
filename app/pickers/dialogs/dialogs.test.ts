import { expect, test } from 'vitest'
import { storage } from '@/app/platform/device'
import { find, openApp, seen, tap, toastText, type } from '@/app/testing/app'

const sheet = () => [...document.querySelectorAll<HTMLElement>('.pop-up')].find((each) => each.style.display !== 'none')!
const field = (label: string) => find(label).closest('.form-row')!.textContent
const open = () => openApp('gallery?only=dialogs/')

test('contracts come in the order of the taps; the list of sales contracts is kept up to date', async () => {
  await open()
  await tap('合同')
  for (const name of ['冷藏车运输服务合同', '乳制品冷链采购合同', '学校食堂食材配送合同', '乳制品冷链采购合同']) await tap(name, sheet())
  await tap('确定', sheet())
  expect(field('合同')).toContain('HT2026-006、HT2026-004')

  await tap('销售合同')
  await tap('学校食堂食材配送合同', sheet())
  await tap('便民超市全年供货合同', sheet())
  await tap('确定', sheet())
  await tap('销售合同')
  await tap('学校食堂食材配送合同', sheet())
  await tap('确定', sheet())
  expect(field('销售合同')).toContain('HT2026-003')
  expect(field('销售合同')).not.toContain('HT2026-004')
})

test('titles are kept on the phone', async () => {
  await open()
  await tap('单据抬头')
  expect(seen()).toContain('无数据')
  await tap('添加')
  expect(toastText()).toBe('不能添加空数据')
  for (const title of ['永顺食品', '永顺食品', '永顺粮油']) {
    await type('抬头', title, sheet())
    await tap('添加')
  }
  await tap('删除永顺食品')
  expect(storage.get('order_title_list')).toEqual(['永顺食品', '永顺粮油'])
})
