import { expect, test } from 'vitest'
import { find, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { paths } from './paths'

const row = (caption: string) => document.querySelector<HTMLElement>(`[data-row=${caption}]`)!

test("the shop's details go back to what was saved last when an edit is cancelled", async () => {
  const { ask } = await openApp(paths.information)
  const before = ask('/api/shop/shop_config').data
  expect(seen()).toMatch(/广东省-深圳市.*店铺介绍.*自有仓库/s)
  await tap('编辑')
  await type('请输入客服邮箱', 'nobody')
  await tap('保存')
  expect(toastText()).toBe('邮箱格式不正确')
  await type('请输入客服邮箱', '')
  await type('请输入店铺名称', '新店')
  await tap('保存')
  expect(ask('/api/shop/shop_config').data).toEqual({ ...before, shop_name: '新店' })
  await tap('编辑')
  await type('请输入店铺名称', '别的店')
  await tap('取消')
  await tap('确定')
  expect(seen()).toContain('新店')
})

test('a bill text with signs of addresses is edited whole, and only when it has changed', async () => {
  await openApp(paths.billTexts)
  await tap('添加')
  await type('请输入票据备注内容', 'A&B #1 100%')
  await tap('保存')
  await settle(1000)
  await tap('编辑')
  expect((find('请输入票据备注内容') as HTMLTextAreaElement).value).toBe('A&B #1 100%')
  await tap('保存')
  expect(toastText()).toBe('备注内容还没修改呢~')
  await type('请输入票据备注内容', 'A&C')
  await tap('保存')
  await settle(1000)
  expect([path(), seen()]).toEqual([paths.billTexts, expect.stringContaining('A&C')])
})

test('a category added from an article can be chosen at once', async () => {
  const { ask } = await openApp(paths.news)
  await tap('添加文章')
  await type('请输入文章标题', '春节安排')
  await tap('新增')
  await type('请输入', '假期', row('分类名称'))
  await tap('提交')
  await settle(1000)
  await tap('请选择分类')
  await tap('假期')
  await tap('提交')
  expect(seen()).toContain('春节安排')
  expect(ask('/api/shop/article_list', { title: '春节安排' }).data).toMatchObject([{ cate_name: '假期', is_open: 1 }])
})

test('a goods advert asks for its goods first; one that did not arrive cannot be saved', async () => {
  const { open } = await openApp(paths.addAdvert)
  await tap('商品广告')
  await tap('保存')
  expect(toastText()).toBe('还没选择商品呢~')
  await tap('普通广告')
  await tap('保存')
  expect(toastText()).toBe('还没上传广告图片呢~')
  await open(paths.editAdvert, { ad_id: 999_999 })
  expect(seen()).toContain('没有找到广告')
  expect(seen()).not.toContain('保存')
})

test('the end that would turn the period of an advert round is emptied', async () => {
  const { ask, open } = await openApp(paths.adverts)
  const { ad_id } = ask('/api/supplier/ad_list').data[0]!
  ask('/api/supplier/ad_add_edit', { ad_id, start_time: '2099-01-01 08:00' })
  await open(paths.editAdvert, { ad_id })
  await tap('不限')
  await tap('确定')
  expect([toastText(), seen()]).toEqual(['结束不能小于开始', expect.stringMatching(/2099-01-01 08:00.*结束时间.*不限/s)])
})

test('an edit page without a manual returns to the list', async () => {
  const { open } = await openApp(paths.manuals)
  await open(paths.editManual)
  expect([path(), toastText()]).toEqual([paths.manuals, '请返回上一页再进来'])
})
