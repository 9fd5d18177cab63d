// @vitest-environment node
import { expect, onTestFinished, test } from 'vitest'
import type { ActivityKind } from '@/contract/marketing'
import { dateText, timeText } from '@/contract/time'
import { GoodsItems } from '../books/tables/goods'
import { Customers } from '../books/tables/parties'
import { colleague, named, owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'
import { promotedGoods } from './goods'
import { useEnvelope } from './outside'

/**
 * Drives the marketing endpoints from outside, against a fresh sample service for each test. The
 * tests send form fields as the page would and look at the status, 1 for done and -1 for refused,
 * then read lists or details back to see what was really stored. Times are set in days from now,
 * so that an activity is running, over or to come whenever the suite is run. Since the sample
 * company has activities of its own, tests look for their own act_id or rely on the newest row
 * being first.
 */
const at = (days: number) => timeText(Date.now() + days * 86_400_000)

/**
 * The defaults make a valid activity that has been running since yesterday, so a test names only
 * the fields it is about.
 */
function open() {
  const service = sampleService()
  onTestFinished(() => service.close())
  const admin = owner(service)
  const { ask, records } = admin
  const { goods_id } = ask('/api/order/search_goods').data[0]!
  const logo = ask('/api/upload/upload', { img: { name: 'a.gif', content: Buffer.from('GIF89a') } }).data
  const head = { act_name: '活动1', goods_id, is_add: '1', start_time: at(-1), end_time: at(1), logo }
  const save = (kind: ActivityKind, fields: object) => ask(`/api/${kind}/add_edit`, { ...head, ...fields })
  // Only customers with a userid above 0 are members, and only members can hold envelopes.
  const members = records.find(Customers, { where: { userid: { above: 0 } }, limit: 3 }).map(({ userid }) => userid)
  // By default there are two envelopes, one per member, for chosen users: small enough for a test
  // to reach both limits.
  const envelope = (fields: object = {}) =>
    ask('/api/bonus/add_edit', {
      type_name: '回馈',
      send_type: '店铺优惠劵',
      type_money: '5',
      min_goods_amount: '50',
      send_start_date: at(-1),
      send_end_date: at(1),
      use_start_date: at(-1),
      use_end_date: at(1),
      user_bonus_max: 1,
      bonus_num: '2',
      bonus_issue: '指定用户',
      specify_goods: '0',
      ...fields,
    })
  return { service, admin, ask, goods_id, save, members, envelope }
}

test('a flash sale runs until it is ended, and no edit revives it', () => {
  const { ask, save } = open()
  const sale = { price: '9.90', act_name: '秒杀1', number: '5' }
  const { act_id } = save('seckill', sale).data
  // Starts tomorrow and ends yesterday, so the order of the times alone gets it refused.
  expect(save('seckill', { ...sale, start_time: at(1), end_time: at(-1) }).status).toBe(-1)
  const row = (progress: string) => ask('/api/seckill/get_list', { progress, page: '1' }).data.find((each) => each.act_id === act_id)
  // The price went in as 9.90 and comes out as 9.9: amounts are stored in their shortest form.
  expect(row('1')).toMatchObject({ status: '进行中', ext_info: { price: '9.9', number: '5' } })
  expect([1, 2].map(() => ask('/api/seckill/end', { act_id }).status)).toEqual([1, -1])
  // The edit itself is accepted, with an end nine days ahead. The next line shows that the sale
  // stays ended all the same.
  expect(save('seckill', { ...sale, is_add: '', act_id, end_time: at(9) }).status).toBe(1)
  expect([row('1'), row('')?.status]).toEqual([undefined, '已结束'])
})

// An empty time leaves that side open. A bare date as the end counts until that day is over, so an
// activity ending today is still running.
test.each([
  ['', '', '进行中'],
  [at(-1), dateText(), '进行中'],
  [at(1), '', '未开始'],
  ['', at(-1), '已结束'],
])('from "%s" to "%s" it is %s', (start_time, end_time, status) => {
  const { ask, save } = open()
  const { act_id } = save('auction', { start_price: '10', start_time, end_time }).data
  expect(ask('/api/auction/get_list').data[0]).toMatchObject({ act_id, status, end_time, pai_price: { price: '10', num: 0 } })
  // For the auctions that aren't running, the first row must be another one, so this needs a
  // running auction in the sample.
  expect(ask('/api/auction/get_list', { progress: '1' }).data[0]!.act_id === act_id).toBe(status === '进行中')
})

test('a ladder goes in as a text and comes out as tiers, also for group buying', () => {
  const { ask, save } = open()
  const terms = { price_ladder: '10_0.9,20_0.8', restrict_amount: '100', deposit: '5', gift_integral: '0' }
  // Pre-sale details also serve group buying, which is why one helper reads both kinds.
  const ladderOf = (act_id: number) => ask('/api/presale/info', { act_id }).data.ext_info!.price_ladder
  const { act_id } = save('groupbuy', terms).data
  expect(ladderOf(act_id)).toEqual([
    { amount: '10', price: '0.9' },
    { amount: '20', price: '0.8' },
  ])
  expect(ask('/api/groupbuy/get_list').data[0]!.ext_info).toBe('0.9')
  // A comma separates tiers, so 10_9,5 is not a price of 9.5 but a second tier that has no price.
  for (const price_ladder of ['10_', '10_9,5', '10_9，5', '10_-1', '10_90,_']) expect(save('groupbuy', { price_ladder }).status).toBe(-1)
  // The stored ladder has filled tiers, and a blank one may not take their place.
  expect(save('groupbuy', { is_add: '', act_id, price_ladder: '_' }).status).toBe(-1)
  // Blank tiers shrink to a single blank one, while an empty text is no ladder at all. Both may be
  // saved here because nothing filled was stored before.
  expect(['_,_', ''].map((price_ladder) => ladderOf(save('presale', { price_ladder }).data.act_id))).toEqual([
    [{ amount: '', price: '' }],
    null,
  ])
})

test('what cannot be, or is not ours to change, is refused', () => {
  const { service, ask, save } = open()
  const { act_id } = save('seckill', {}).data
  // Valid as it stands, a discount of 9 on everything, so each fault laid over it below is the
  // only reason for a refusal. Type 1, for instance, takes an amount off and needs exactly one
  // goods.
  const promotion = { act_range: '0', act_type: '2', act_type_ext: '9' }
  const wrong: [ActivityKind, object][] = [
    ['seckill', { goods_id: 999_999 }],
    ['seckill', { price: '九块九' }],
    ['seckill', { price: '9999' }],
    ['groupbuy', { price_ladder: '10_1,20_9999' }],
    ['seckill', { end_time: `${dateText()} 25:00` }],
    ['seckill', { is_add: '' }],
    ['auction', { is_add: '', act_id }],
    ['auction', { start_price: '10', end_price: '9' }],
    ['presale', { retainage_start: at(3), retainage_end: at(2) }],
    ...[{ act_name: '' }, { act_range: '' }, { act_range: '3' }, { act_type: '' }, { act_type: '1' }, { act_type_ext: '' }].map(
      (fault): [ActivityKind, object] => ['Favourable', { ...promotion, ...fault }],
    ),
  ]
  // Keeps the cases that were not refused, so a failure prints the very fields that slipped
  // through.
  expect(wrong.filter(([kind, fields]) => save(kind, fields).status !== -1)).toEqual([])
  for (const other of [colleague(service, 'marketing.read'), named(service, 'admin城东')])
    expect(other.ask('/api/seckill/end', { act_id }).status).toBe(-1)
  // Still running: neither of the refused calls to end it had any effect.
  expect(ask('/api/seckill/info', { act_id }).data.status).toBe('进行中')
})

test('a promotion keeps each goods once, and its row has the price or the discount', () => {
  const { ask, save } = open()
  const { gid } = ask('/api/order/search_swg_goods').data[0]!
  // The same goods is sent twice on purpose. min_amount is far below the price, to show that the
  // amount comes off the selling price and not off this field.
  const fields = { act_range: '3', act_range_ext_goods: `${gid},${gid}`, act_type_ext: '0.5', min_amount: '0.2' }
  const { act_id } = save('Favourable', { ...fields, act_type: '1' }).data
  save('Favourable', { ...fields, act_type: '2' })
  expect(ask('/api/Favourable/info', { act_id }).data.specify_goods).toMatchObject([{ goods_id: gid }])
  // The newest comes first, so the discount, saved second, leads.
  const [discount, amountOff] = ask('/api/Favourable/get_list').data
  const price = Number(amountOff!.goods_price)
  expect([discount, amountOff]).toMatchObject([
    { now_price: '0.5折' },
    { now_price: (price - 0.5).toFixed(2), min_amount: '0.2', is_start: 1 },
  ])
  // One yuan more than the goods sell for, which would leave a price below zero.
  expect(save('Favourable', { ...fields, act_type: '1', act_type_ext: price + 1 }).status).toBe(-1)
})

test('the report counts the goods of running promotions', () => {
  const { ask, admin, save } = open()
  const { total, promote } = ask('/api/report/goods_report').data
  const goods = admin.records.find(GoodsItems, { where: { is_delete: 0, is_promote: 0 }, order: ['goods_id'] })
  const promoted = new Set(promotedGoods(admin.records).goods_ids)
  // Goods that the sample promotes already are left out, otherwise the count would rise by less
  // than two.
  const others = goods.filter(({ goods_id }) => !promoted.has(goods_id)).slice(0, 2)
  const terms = { act_range: '3', act_range_ext_goods: others.map(({ goods_id }) => goods_id).join(), act_type: '2', act_type_ext: '9' }
  const counted = () => ask('/api/report/goods_report').data.promote
  // A promotion that starts tomorrow must not count yet.
  save('Favourable', { ...terms, start_time: at(1), end_time: at(2) })
  expect(counted()).toBe(promote)
  save('Favourable', terms)
  expect(counted()).toBe(promote + 2)
  // Range 0 covers everything, so the count jumps to the total.
  save('Favourable', { ...terms, act_range: '0' })
  expect(counted()).toBe(total)
})

test('an award that is sent again hands out nothing more, although members may hold several', () => {
  const { ask, members, envelope } = open()
  // Three each and no limit on the number, so neither limit can be what refuses the second award.
  const { type_id } = envelope({ user_bonus_max: 3, bonus_num: '不限' }).data
  const award = (user_id: unknown) => ask('/api/bonus/award', { type_id, user_id: String(user_id) }).status
  expect([award(members[0]), award(members[0]), award(members[1])]).toEqual([1, -1, 1])
  expect(ask('/api/bonus/claim_list', { type_id }).data).toHaveLength(2)
})

test('an award takes each member once, within the limits, all or nothing', () => {
  const { admin, ask, members, envelope } = open()
  const [one, two, three] = members
  const { type_id } = envelope().data
  const award = (...user_id: unknown[]) => ask('/api/bonus/award', { type_id, user_id: user_id.join() }).status
  const claims = (used_status = '') => ask('/api/bonus/claim_list', { type_id, used_status, page: '1' }).data
  // Three members are too many for two envelopes, and admin.user_id is not a member. In both cases
  // the first member gets nothing either, as the empty list shows.
  expect([award(one, two, three), award(one, admin.user_id), claims()]).toEqual([-1, -1, []])
  // Naming the first member twice takes two envelopes, not three; that uses up both, so the third
  // member is refused.
  expect([award(one, two, one), award(three)]).toEqual([1, -1])
  expect(claims().map(({ used_time }) => used_time)).toEqual(['未使用', '未使用'])

  // Two are claimed, so a number of 1 is too low, while unlimited passes and opens the way for the
  // next award.
  expect([envelope({ type_id, bonus_num: '1' }).status, envelope({ type_id, bonus_num: '不限' }).status]).toEqual([-1, 1])
  // Envelopes are left now, but the first member has reached the limit of one, so the third goes
  // without as well.
  expect([award(three, one), claims().length]).toEqual([-1, 2])
  // The first member holds an unused claim, so that one is used and no new one is made.
  useEnvelope(admin, type_id, one!, '20260001')
  expect([claims('1'), claims('0')]).toMatchObject([[{ user_id: one, order_id: '20260001' }], [{ user_id: two }]])

  ask('/api/bonus/end', { type_id })
  const first = (bonus_start: string) => ask('/api/bonus/get_list', { send_type: '店铺优惠劵', bonus_start }).data[0]!.type_id
  // The third member still has none and the number is unlimited, so only the ending can refuse
  // this award.
  expect([award(three), first('已结束'), first('发放中') === type_id]).toEqual([-1, type_id, false])
})

test('only a shop coupon has goods of its own, and only one for chosen users is awarded', () => {
  const { ask, goods_id, members, envelope } = open()
  const read = (fields: object) => ask('/api/bonus/get_info', envelope({ specify_goods: String(goods_id), ...fields }).data).data
  expect(read({}).specify_goods).toMatchObject([{ goods_id }])
  // An envelope given out offline drops the goods that were sent with it, and a blank bonus_issue
  // becomes the claimed kind, which can't be awarded.
  const { type_id, specify_goods } = read({ send_type: '线下发放红包', bonus_issue: '' })
  expect([specify_goods, ask('/api/bonus/award', { type_id, user_id: members[0] }).status]).toEqual(['0', -1])
})
