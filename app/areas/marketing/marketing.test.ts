// Activities and red envelopes, as a manager works them.
import { expect, test } from 'vitest'
import { replaceDevice } from '@/app/platform/device'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import type { ActivityKind } from '@/contract/marketing'
import { KINDS } from './activities/kinds'
import { paths } from './paths'

type App = Awaited<ReturnType<typeof openApp>>
/**
 * The body last sent to a path, or undefined when nothing was sent there. That is how a refused
 * form is shown to have stayed silent.
 */
const sent = ({ requests }: App, path: string) => requests.findLast((each) => each.path === path)?.body
/**
 * The `!` is for the type only: without a match this is undefined, which the tests use to show
 * that a card has gone.
 */
const card = (name: string) => [...document.querySelectorAll('article')].find((each) => each.textContent!.includes(name))!
/**
 * The last pop-up in the document. Looking inside it keeps a tap from landing on the same text
 * elsewhere on the page.
 */
const sheet = () => [...document.querySelectorAll('.pop-up')].at(-1)!

/**
 * Stands in for the device, with permission given and one small picture, before the button asks
 * for either.
 */
async function addPicture() {
  replaceDevice({ isAllowed: async () => true, takePictures: async () => [new File(['GIF89a'], 'a.gif')] })
  await tap('添加图片')
}

async function search(name: string) {
  await type('商品名称', name)
  await settle(400)
}

test('a group buy is set up, shows in its list and is ended', async () => {
  const app = await openApp(paths.groupBuying)
  await tap('添加活动')
  await tap('保存')
  expect([toastText(), sent(app, '/api/groupbuy/add_edit')]).toEqual(['请完成必填项', undefined])

  await tap('请选择商品')
  await search('糯米')
  await tap('糯米', sheet())
  await tap('确定')
  await addPicture()
  // The form starts with one tier, so two taps make three.
  await tap('添加阶梯')
  await tap('添加阶梯')
  const typed = { 请输入活动名称: '端午拼团', 请输入限购数量: '100', 请输入保证金: '5', 请输入赠送积分: '0' }
  // The second tier gets a price but no number, and the third a price in words, so both would be
  // refused.
  const tiers = { 第1阶梯成团人数: '10', 第1阶梯价格: '32', 第2阶梯价格: '31', 第3阶梯成团人数: '30', 第3阶梯价格: '二十九' }
  for (const [field, value] of Object.entries({ ...typed, ...tiers })) await type(field, value)
  // The tiers after the removed one move up: the former third, 30 for 二十九, is now the second, and
  // the message must name it so.
  await tap('删除第2阶梯')
  await tap('保存')
  expect(toastText()).toBe('第2个阶梯的数量和价格都要填写数字')
  await type('第2阶梯价格', '29.5')
  await tap('保存')
  // Each tier is number_price, joined by commas: 10 at 32 and 30 at 29.5 give `10_32,30_29.5`. A
  // new activity has an empty `act_id`.
  expect(sent(app, '/api/groupbuy/add_edit')).toMatchObject({ price_ladder: '10_32,30_29.5', is_add: '1', act_id: '' })

  await settle(1800)
  expect([path(), card('端午拼团').textContent]).toEqual([paths.groupBuying, expect.stringMatching(/进行中.*糯米.*¥32.00.*原价 ¥34.00/s)])
  await tap('仅显示进行中的活动')
  await tap('结束', card('端午拼团'))
  await tap('确定')
  // With `progress` at '1' the list holds running activities only, so the ended one has to be
  // gone.
  expect([sent(app, '/api/groupbuy/get_list')!.progress, card('端午拼团')]).toEqual(['1', undefined])
})

test.each(Object.keys(KINDS) as ActivityKind[])('%s: saved untouched, nothing changes', async (kind) => {
  const app = await openApp(KINDS[kind].list)
  const rows = () => app.ask(`/api/${kind}/get_list`).data
  // A group buy is read through the info path of pre-sales; the other kinds have one of their own.
  const stored = () => rows().map(({ act_id }) => app.ask(`/api/${kind === 'groupbuy' ? 'presale' : kind}/info`, { act_id }).data)
  // Read before any form opens. A form that dropped or reformatted a field on saving would differ
  // from this at the end.
  const before = stored()
  for (const { act_name } of rows()) {
    await tap('编辑', card(act_name))
    await tap('保存')
    expect(toastText()).toBe('修改成功')
    await settle(1800)
  }
  expect(stored()).toEqual(before)
})

// Without an `act_id` in the query the form has nothing to load. It must not offer a save, which
// could only write blanks.
test('an edit form without its record has no save, and leads back to its list', async () => {
  await openApp(paths.editPromotion)
  expect([modalText(), seen()]).toEqual(['活动id为空，请返回上一页再次进来', expect.not.stringContaining('保存')])
  await tap('确定')
  await tap('返回')
  expect(path()).toBe(paths.promotions)
})

test('goods that came with a promotion are unticked by any of their stock rows', async () => {
  const app = await openApp(paths.promotions)
  await tap('编辑', card('卤料三样九折'))
  await tap('已选 3 种')
  await search('桂皮')
  // The goods are already ticked, so this tap takes 桂皮 out and leaves two of the three.
  await tap('桂皮', sheet())
  await tap('确定')
  await tap('保存')
  await settle(1800)
  expect([card('卤料三样九折').textContent, sent(app, '/api/Favourable/add_edit')]).toEqual([
    expect.stringContaining('八角、香叶'),
    expect.objectContaining({ act_range: '3', act_type: '2', min_amount: '' }),
  ])
})

test('a coupon holds all the goods that were ticked at once', async () => {
  const app = await openApp(paths.redEnvelopes)
  await tap('添加红包')
  await type('请输入红包名称', '大米券')
  await type('请输入红包金额', '5.5')
  await type('请输入每人限领', '0')
  expect(toastText()).toBe('领取数量为空或者小于1，默认1')
  // Fractions are cut, not rounded: 2.9 is stored as 2.
  await type('请输入每人限领', '2.9')
  // Looked for beside its own label, so that no other 不限 is tapped.
  await tap('不限', find('发放数量').parentElement!)
  await tap('指定商品')
  await tap('请选择商品')
  await search('香米')
  await tap('全选')
  await tap('确定')
  await tap('保存')
  await settle(1000)
  const [stored] = app.ask('/api/bonus/get_list').data
  expect(stored).toMatchObject({ type_money: '5.5', user_bonus_max: 2, bonus_num: '不限', specify_goods: expect.any(Array) })
  expect([path(), stored!.specify_goods.length > 1]).toEqual([paths.envelopeList, true])

  await tap('编辑', card('大米券'))
  await tap('保存')
  // The second save must leave the stored coupon exactly as the first one made it.
  expect([toastText(), app.ask('/api/bonus/get_list').data[0]]).toEqual(['修改成功', stored])
})

test('an envelope goes to the members among the ticked customers', async () => {
  const app = await openApp()
  app.ask('/api/bonus/add_edit', { type_name: '答谢券', send_type: '店铺优惠劵', type_money: 5, bonus_issue: '指定用户' })
  const customers = app.ask('/api/custom/search_customer_name').data
  // A customer with a `userid` is a member. One of each sort is needed for the two refusals below.
  const [member, other] = [true, false].map((wanted) => customers.find(({ userid }) => !!userid === wanted)!)
  await app.open(paths.envelopeList)
  await tap('发放', card('答谢券'))
  await tap('按名称')
  await tap(other!.name)
  // With no member among the ticked, nothing can be sent, so there is a refusal and no question.
  await tap('确定发放')
  expect(toastText()).toBe('所选客户都不是会员，不能领取红包')
  await tap('关闭')
  expect(modalText()).toBe('还没有保存，要离开吗？')
  await tap('继续填写')
  await tap(member!.name)
  await tap('确定发放')
  // One of the two ticked is no member, so the question offers the remaining 1, and only that
  // `userid` is sent.
  expect(modalText()).toBe('有1位客户不是会员，不能领取红包。只发给其余1位吗？')
  await tap('确定')
  expect([toastText(), sent(app, '/api/bonus/award')!.user_id]).toEqual(['已发放给1位客户', String(member!.userid)])

  await tap('查看', card('答谢券'))
  expect(seen()).toContain(member!.name)
  // The envelope has only just been given out, so its holder is not among those who used theirs.
  await tap('已使用')
  expect(seen()).not.toContain(member!.name)
})
