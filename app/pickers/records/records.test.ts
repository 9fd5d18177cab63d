import { expect, test } from 'vitest'
import { pressBack } from '@/app/platform/page-stack'
import { find, openApp, seen, settle, tap, type } from '@/app/testing/app'

const sheet = () => [...document.querySelectorAll<HTMLElement>('.pop-up')].find((each) => each.style.display !== 'none')!
const names = () => [...sheet().querySelectorAll('.picker-row strong')].map((each) => each.textContent)
const field = (label: string) => find(label).closest('.form-row')!.textContent

test('a chosen colleague stays chosen through searches until another one or none is tapped', async () => {
  const { requests } = await openApp('gallery?only=records/')
  expect(field('业务员')).toContain('李想')
  await tap('业务员')
  await type('搜索姓名或手机号', '海燕')
  await settle(350)
  await tap('请选择部门', sheet())
  await tap('销售部', sheet()!.querySelector('.picker-top')!)
  expect(names()).toEqual(['王海燕'])
  expect(requests.at(-1)!.body).toMatchObject({ is_enabled: '1', user_name: '海燕', page: 1 })
  await tap('确定', sheet())
  expect(field('业务员')).toContain('李想')

  await tap('业务员')
  expect(names().length).toBeGreaterThan(5)
  await tap('王海燕', sheet())
  await type('搜索姓名或手机号', '李想')
  await settle(350)
  expect(names()).toEqual(['李想'])
  await tap('确定', sheet())
  expect(field('业务员')).toContain('王海燕')

  await tap('业务员')
  await type('搜索姓名或手机号', '没有此人')
  await settle(350)
  expect(sheet().textContent).toContain('没有找到“没有此人”')
  await tap('取消选择王海燕')
  await tap('确定', sheet())
  expect(field('业务员')).toContain('请选择业务员')
})

test('back closes the sheet and leaves the page; a car is chosen with one tap', async () => {
  await openApp('gallery?only=records/')
  await tap('车辆')
  pressBack()
  await settle(350)
  expect(sheet()).toBeUndefined()
  await tap('车辆')
  await tap('粤B·D90352')
  expect(field('车辆')).toContain('粤B·D90352')
})

test('a list that did not load says so and loads at a tap', async () => {
  const { stubs } = await openApp('gallery?only=records/')
  stubs['/api/suppliers/get_list'] = () => ({ status: -1, msg: '服务繁忙', data: '' })
  await tap('供货商')
  expect(seen()).toContain('服务繁忙')
  delete stubs['/api/suppliers/get_list']
  await tap('服务繁忙')
  expect(names()).toContain('岭南茶叶合作社')
})
