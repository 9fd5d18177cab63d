/*
 * Drives the promotion lists and forms through the running app and compares what is on screen with
 * what the service holds. `ask` reads the stored records directly, while an entry in `stubs` makes
 * one endpoint refuse until it is deleted. Steps within a test build on each other, so their order
 * matters.
 */
import { expect, test } from 'vitest'
import { find, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { paths } from './paths'

const refused = () => ({ status: -1, msg: '稍后再试', data: '' })

test('a group order is added from stock, stays on when its switch is refused, and goes with the ticked ones', async () => {
  const { ask, stubs } = await openApp(paths.groupOrders)
  const listed = () => ask('/api/activity/pin_dan_list').data
  const before = listed()
  const { goods_name, shop_price } = ask('/api/order/search_swg_goods').data[0]!
  await tap('批量删除')
  expect(toastText()).toBe('请先选择活动')

  await tap('新增拼单商品')
  await tap('添加商品')
  await tap(goods_name, document.querySelector('.van-pull-refresh')!)
  await tap('确定')
  await type('请输入拼单价', shop_price)
  await type('请输入最少人数', '3')
  await tap('保存')
  // Only the minimum of 3 has been typed so far; the save is refused until the maximum of 8 makes
  // a valid range.
  expect(toastText()).toContain('最少拼单人数不能大于最多拼单人数')
  await type('请输入最多人数', '8')
  await tap('保存')
  expect(path()).toBe(paths.groupOrders)
  // The new activity comes first in the list. Its wait time of 900 was never typed here.
  expect(listed()[0]).toMatchObject({ goods_name, target_price: shop_price, min_number: 3, max_number: 8, wait_time: 900 })

  // The element is looked up again after settling, so the state read is that of the card then on
  // the page, even if it was drawn anew.
  const click = async (selector: string) => {
    document.querySelector<HTMLElement>(`.document-card ${selector}`)!.click()
    await settle()
    return document.querySelector(`.document-card ${selector}`)!.getAttribute('aria-checked')
  }
  stubs['/api/activity/edit_status_pin'] = refused
  // A refused change must leave the switch on; the same click turns it off once the stub is gone.
  expect(await click('[role=switch]')).toBe('true')
  delete stubs['/api/activity/edit_status_pin']
  expect(await click('[role=switch]')).toBe('false')
  await click('[role=checkbox]')
  await tap('批量删除')
  await tap('确定')
  // Only the ticked activity, the one added above, may be gone.
  expect(listed()).toEqual(before)
})

test('a lottery needs its points and a tier; one that did not load cannot be saved over', async () => {
  const { ask, open, stubs } = await openApp(paths.lotteries)
  await tap('新增抽奖')
  await tap('删除')
  await tap('保存')
  expect(toastText()).toBe('请填写必填项')
  // Zero counts as filled in, so the next save gets past the required fields and stops at the
  // missing tiers.
  await type('请输入会员积分', '0')
  await tap('保存')
  expect(toastText()).toBe('奖项设置至少要有一项')
  await tap('添加奖项')
  await tap('余额')
  await type('请输入奖励余额', '6.6')
  await tap('保存')
  expect(seen()).toContain('未命名抽奖')
  const lottery = ask('/api/activity/prize_list').data[0]!
  expect(lottery).toMatchObject({ open: 0, prize_list: [{ chance: 1, prize_type: '2', prize_val: '6.6' }] })

  stubs['/api/activity/prize_info'] = refused
  await open(paths.lotteryForm, { id: lottery.id })
  // A form that failed to load offers no save button, otherwise its blanks could replace the
  // stored lottery.
  expect(() => find('保存')).toThrow()
  delete stubs['/api/activity/prize_info']
  await tap('重新加载')
  await tap('保存')
  expect([path(), ask('/api/activity/prize_list').data[0]]).toEqual([paths.lotteries, lottery])
})

test('a gift activity saved untouched keeps its gifts, also when their goods cannot be read', async () => {
  const { ask, open, stubs } = await openApp(paths.gifts)
  const stored = () => ask('/api/activity/gift_list').data[0]!
  const before = stored()
  // Without goods details the lines get an empty `unit_list`, but keep the unit, number and ratio
  // that came with the activity, so the save below changes nothing.
  stubs['/api/goods/goods_info'] = refused
  await open(paths.giftForm, { id: before.act_id })
  expect(seen()).toContain(before.ext_info[1]!.goods_name)
  await tap('保存')
  expect([path(), stored()]).toEqual([paths.gifts, before])

  await tap('新增')
  await tap('保存')
  expect(toastText()).toBe('请选择商品')
})
