/*
 * Works through the dealer and distribution pages by tapping and typing, then checks the screen
 * and often also the service's own answer through `ask`. Each test opens the app itself, and the
 * steps within a test build on one another.
 */
import { expect, test } from 'vitest'
import { navigateTo } from '@/app/platform/page-stack'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { CommissionSplits } from '@/service/dealers/tables'
import { owner } from '@/service/testing/people'
import { paths } from './paths'

/**
 * The same button can stand in several cards, so a tap is confined to the `article` around a
 * title.
 */
const card = (title: string) => find(title).closest('article')!

test('a dealer is added and paid, and the fund log shows it', async () => {
  await openApp(paths.list)
  await tap('新增经销商')
  await type('请输入经销商名称', '甲经销')
  await tap('保存')
  await settle(1000)
  await tap('付款', card('甲经销'))
  await type('0.00', '100')
  // The discount counts towards the logged amount: 100 paid and 5 of discount appear as ¥105.00.
  await type('没有折扣可不填', '5')
  await tap('现金')
  await tap('确认')
  await settle(1800)
  expect(path()).toBe(paths.list)
  await tap('资金明细', card('甲经销'))
  expect(seen()).toContain('¥105.00')

  // Opened without `red_envelope_id`, the fund page has no dealer to show and says so.
  await navigateTo(paths.funds)
  await settle()
  expect(modalText()).toBe('id为空，请返回上一页再次进来')
})

test('a dealer that is saved untouched stays as it was; its region can be taken back', async () => {
  const { ask } = await openApp(paths.list)
  // A function, so that each call asks the service again, while `before` keeps the first answer
  // for comparison.
  const dealer = () => ask('/api/dealer/get_list').data.find(({ suppliers_name }) => suppliers_name === '番禺德信副食批发')!
  const before = dealer()
  // The first round changes nothing and saves. The second opens the region by tapping its present
  // name and clears it, after which only `area` and `area_name` may differ.
  for (const steps of [[], [before.area_name, '清除']]) {
    await tap('编辑', card(before.suppliers_name))
    for (const step of [...steps, '保存']) await tap(step)
    await settle(1000)
    expect(dealer()).toEqual(steps.length ? { ...before, area: '', area_name: '' } : before)
  }
})

test('ticked dealers move to another group, and the groups close', async () => {
  const { ask } = await openApp(paths.groups)
  await tap('转移', card('粤东'))
  expect(toastText()).toBe('请先勾选要转移的经销商')
  await tap('梅州客都食品经营部')
  await tap('转移', card('粤东'))
  // Searching inside the pop-up keeps the tap from landing on a group of that name on the page
  // behind.
  await tap('省外', document.querySelector('.pop-up')!)
  await tap('确认')
  expect(ask('/api/dealer/cat_list').data.map(({ number }) => number)).toEqual([3, 1, 1])
  expect(seen()).not.toContain('汕头潮兴')
})

test('each share of the split follows the other', async () => {
  await openApp(paths.split)
  await tap('编辑')
  // The rows run through the same open form. The first three are refused, each with its own
  // message; the last is saved, and the other share becomes 100 − 33.3 = 66.7.
  for (const [field, typed, message] of [
    ['二级', '100', '一级比例必填~'],
    ['一级', '0', '一级比例不能小于0~'],
    ['一级', '100.5', '一级比例不能大于100'],
    ['一级', '33.3', '修改成功'],
  ] as const) {
    await type(`请输入${field}比例`, typed)
    await tap('确定')
    expect(toastText()).toBe(message)
  }
  await settle(1500)
  expect(path()).toBe(paths.split)
  expect(seen()).toContain('66.7')
})

test('a company without a split is offered to add one, once', async () => {
  const { service } = await openApp(paths.distributionMenu)
  // The splits are removed before the page is opened, so that it meets a company that has none.
  owner(service).records.removeAll(CommissionSplits, {})
  await tap('分销配置')
  // The `s` flag lets the dots run across line breaks; the pattern checks the order of the
  // captions as well.
  expect(seen()).toMatch(/已关闭.*一级比例.*二级比例.*编辑.*添加/s)
  await tap('添加')
  await type('请输入二级比例', '12.5')
  await tap('确定')
  await settle(1500)
  // Only the second share was typed: 100 − 12.5 gives the 87.5 expected here.
  expect(seen()).toMatch(/已关闭.*87\.5.*编辑/s)
})

test('one specification is offered for a percentage', async () => {
  const { ask } = await openApp(paths.goods)
  await tap('添加')
  await tap('确定')
  expect(toastText()).toBe('还没选商品呢~')
  await tap('请选择商品')
  await type('名称、货号或条码', '长粒香')
  await settle(300)
  await tap('25kg/袋')
  await tap('确定', document.querySelector('.pop-up')!)
  await type('请输入分销数量', '20')
  await type('请输入返佣数额', '500')
  // After this switch the 500 no longer counts: the form reports the figure as not filled in, and
  // 8 has to be typed anew.
  await tap('指定比例')
  await tap('确定')
  expect(toastText()).toBe('返佣数额还没填呢~')
  await type('请输入返佣数额', '8')
  await tap('确定')
  await settle(1500)
  expect(seen()).toContain('东北长粒香大米')
  expect(ask('/api/supplier/distributes_goods_list').data[0]).toMatchObject({ goods_attr_value: '25kg/袋', commission: 8, dis_type: 2 })
})
