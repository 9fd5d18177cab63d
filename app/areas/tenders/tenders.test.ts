import { expect, test } from 'vitest'
import { find, openApp, path, seen, tap, toastText, type } from '@/app/testing/app'
import { paths } from './paths'

const card = (text: string) => find(text).closest('article')!

test('a tender is published and has no bids yet; one that is saved untouched stays as it is', async () => {
  const { ask } = await openApp(paths.list)
  const tenders = () => ask('/api/procurement/invite_list', { page: 1 }).data
  const before = tenders()
  await tap('编辑', card('学校食堂粮油集中采购'))
  await tap('保存')
  expect([toastText(), path(), tenders()]).toEqual(['修改成功', paths.list, before])

  await tap('添加招标')
  await tap('保存')
  expect(toastText()).toBe('请选择商品')
  await type('请输入标题', '春季补货')
  await tap('添加商品')
  await tap(ask('/api/goods/goods_list', { page: 1 }).data[0]!.goods_name)
  await tap('确定')
  await type('数量', '2.5')
  await tap('保存')
  expect(tenders()[0]).toMatchObject({ bond: '', deadline: '', market_type: '', tender_type: '0', goods_list: [{ goods_number: 2.5 }] })
  await tap('投标方', card('春季补货'))
  expect(seen()).toContain('暂无数据')
})
