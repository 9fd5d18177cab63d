import { expect, test } from 'vitest'
import { openApp, path, seen, tap, toastText, type } from '@/app/testing/app'
import { paths } from './paths'

test('a car is added with its manager, and stays as it is when saved untouched', async () => {
  const { ask } = await openApp(paths.list)
  await tap('添加')
  await tap('保存')
  expect(toastText()).toBe('请选择管理员')
  await tap('管理员')
  await tap('李想')
  await tap('确定')
  await type('请填写车牌号', '桂A88888')
  await tap('保存')
  expect(path()).toBe(paths.list)
  expect(seen()).toContain('桂A88888')

  const before = ask('/api/notice/car_list').data
  await tap('编辑')
  await tap('保存')
  expect(path()).toBe(paths.list)
  expect(ask('/api/notice/car_list').data).toEqual(before)
})
