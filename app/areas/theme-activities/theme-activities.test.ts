import { expect, test } from 'vitest'
import { openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { paths } from './paths'

const cards = () => [...document.querySelectorAll('.document-card')]

test('an activity is published, signed up for with a double tap, and copied without its sign-ups', async () => {
  await openApp(paths.list)
  await tap('发布活动')
  await tap('提交')
  expect(toastText()).toBe('活动名称不能为空')
  await type('请输入活动名称', '春季订货会')
  await type('请输入名额', '2')
  await tap('提交')

  await tap('报名名单', cards()[0])
  await tap('添加报名')
  await tap('提交')
  expect(toastText()).toBe('请填写必填项')
  await type('请输入', '张三', document.querySelector('[data-row=姓名]')!)
  await tap('已交')
  await tap('提交')
  await tap('提交')
  await settle(2000)
  expect(path()).toBe(paths.entries)
  expect(seen()).toMatch(/1 \/ 2.*张三.*已交/s)

  await tap('返回')
  expect(cards()[0]!.textContent).toContain('1 / 2')
  await tap('复制', cards()[0])
  await tap('确定')
  expect(cards()[0]!.textContent).toMatch(/春季订货会.*0 \/ 2/s)
})

test('activity, sign-up and category saved untouched stay as they were', async () => {
  const { ask, open } = await openApp(paths.list)
  const { act_id, cate_id } = ask('/api/theme_activity/ActivityIndex').data.find(({ entry_number }) => entry_number)!
  const entries = () => ask('/api/theme_activity/entryList', { act_id }).data
  const stored = () => [ask('/api/theme_activity/activity_info', { act_id }), ask('/api/theme_activity/cate_info', { cate_id }), entries()]
  const before = stored()
  for (const page of [paths.edit, paths.editEntry, paths.editCategory]) {
    await open(page, { act_id, cate_id, id: entries().find(({ is_payed }) => is_payed)!.id })
    await tap('提交')
    await settle(1000)
    expect(path()).toBe(paths.list)
  }
  expect(stored()).toEqual(before)

  await open(paths.editCategory)
  await tap('提交')
  expect(toastText()).toBe('请返回上一页再进来')
})
