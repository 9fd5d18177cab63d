import { expect, test } from 'vitest'
import { find, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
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
  await type('名称、货号或条码', '东北长粒香大米')
  await settle(600)
  for (const step of ['东北长粒香大米', '确定', '规格', '10kg/袋']) await tap(step)
  await type('数量', '2.5')
  await tap('保存')
  const goods_list = [{ goods_number: 2.5, attr_value: '10kg/袋' }]
  expect(tenders()[0]).toMatchObject({ bond: '', deadline: '', market_type: '', tender_type: '0', goods_list })
  expect(ask('/api/procurement/invite_list', { page: 1, goods_attr: '10kg' }).data).toHaveLength(1)
  await tap('投标方', card('春季补货'))
  expect(seen()).toContain('暂无数据')
})
