import { expect, test } from 'vitest'
import { find, openApp, seen, settle, tap } from '@/app/testing/app'

/** Turns a column of the wheel that was opened last. */
async function turn(column: number, name: string) {
  const wheel = [...document.querySelectorAll('.van-picker')].at(-1)!
  const rows = wheel.querySelectorAll('.van-picker-column')[column]!.querySelectorAll<HTMLElement>('.van-picker-column__item')
  ;[...rows].find((row) => row.textContent === name)!.click()
  await settle()
}

test('the wheel starts on the present address and refills the columns to the right', async () => {
  await openApp('gallery?only=region')
  expect(seen()).toContain('广东省深圳市南山区')
  await tap('客户地址')
  await turn(0, '天津市')
  await tap('关闭')
  expect(seen()).toContain('北京市朝阳区')
  await tap('客户地址')
  await tap('确定')
  expect(seen()).toContain('北京市朝阳区')
  await tap('客户地址')
  await turn(0, '广东省')
  await turn(1, '东莞市')
  await tap('确定')
  expect(seen()).toContain('广东省东莞市')
})

test('a column that did not load is asked for again, and nothing half can be chosen', async () => {
  const { stubs } = await openApp('gallery?only=region')
  await tap('维修点')
  stubs['/users/Share/get_regions'] = () => ({ status: -1, msg: '', data: '' })
  await turn(0, '云南省')
  expect((find('确定') as HTMLButtonElement).disabled).toBe(true)
  delete stubs['/users/Share/get_regions']
  await tap('加载失败，点击重试')
  await tap('确定')
  expect(seen()).toContain('云南省-昆明市-')
})
