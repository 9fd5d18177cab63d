import { expect, test } from 'vitest'
import { openApp, path, seen, tap, toastText, type } from '@/app/testing/app'
import { paths } from './paths'

test('a post is added, shows in the list, and stays as it is when saved untouched', async () => {
  const { ask } = await openApp(paths.list)
  await tap('添加')
  await tap('保存')
  expect(toastText()).toBe('职位不能为空')
  await type('请输入职位', '理货员')
  await tap('请选择工作性质')
  await tap('不限')
  await tap('保存')
  expect(path()).toBe(paths.list)
  expect(seen()).toContain('理货员')

  const before = ask('/api/admin/recruit_list').data
  expect(before[0]).toMatchObject({ work_type: '不限', education: '' })
  for (const position of ['理货员', '配送司机']) {
    await tap(position)
    await tap('保存')
    expect(path()).toBe(paths.list)
  }
  expect(ask('/api/admin/recruit_list').data).toEqual(before)
})
