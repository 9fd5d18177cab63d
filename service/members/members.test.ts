/*
 * Drives the member endpoints through `ask` on a sample service and checks statuses, messages and
 * the stored records. Every test calls shops() for a service of its own, then acts as the first
 * company, which is the host, or as a second one. What no call to `ask` starts here, such as a
 * credit request, a post or a value card booking, is put in by the functions of ./outside with the
 * first company's call. A refusal comes back from `ask` as status -1, while a direct function call
 * throws. The steps inside a test build on one another, so their order is part of what is tested.
 */
import { expect, test } from 'vitest'
import { Customers } from '../books/tables/parties'
import { addCustomer } from '../customers/register'
import { ShopConfigs } from '../storefront/tables'
import { colleague, named, owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'
import { addMemberOrder, applyForCredit, applyForShipping, bookValueCard, handInCard, publishPost } from './outside'
import { addMember } from './register'
import { Members } from './tables'

/**
 * Both companies live in one service, so they can see each other's offers. The spread at the end
 * puts the first company's `ask` and `records` at the top level, so a bare `ask` in a test speaks
 * for the host. The member belongs to the first company alone.
 */
function shops() {
  const service = sampleService()
  const first = owner(service)
  const member = addMember(first.records, { user_name: '会员乙', mobile_phone: '13622223333' })
  return { first, second: named(service, 'admin城东'), member, ...first }
}
/**
 * The pattern needs at least one character, so a refusal that gives no reason fails the test.
 */
const REFUSED = { status: -1, msg: expect.stringMatching(/./) }

test('a preset member gets a shop, and becomes a customer once', () => {
  const { ask, records } = shops()
  const [user_name, mobile_phone] = ['会员甲', '13611112222']
  const shop = { dianpu_name: '甲店', phone: '123', address: '一号', province_id: 2, city_id: 52, district_id: 110101 }
  const preset = { user_name, mobile_phone, password: 'secret1', password_confirm: 'secret1', ...shop }
  // Each fault replaces one field of a valid preset: a password that differs only in case, a
  // number that is too short, a province that does not go with city 52. All three must be refused
  // before a member is made, or the valid preset below would find its number taken.
  for (const fault of [{ password_confirm: 'Secret1' }, { mobile_phone: '123' }, { province_id: 3 }])
    expect(ask('/api/custom/add_users_shop', { ...preset, ...fault })).toMatchObject(REFUSED)
  expect(ask('/api/custom/add_users_shop', preset).status).toBe(1)
  // Only the number decides who is already a member, so another name does not help.
  expect(ask('/api/custom/add_users_shop', { ...preset, user_name: '别人' })).toMatchObject(REFUSED)
  expect(records.first(Members, { mobile_phone })!.password).not.toContain('secret1')
  // The address is the text of the region with the typed address behind it: 北京市东城区 and 一号.
  expect(ask('/api/custom/users_shop_apply', { key: '甲店' }).data).toMatchObject([{ command: 1, office_address: '北京市东城区一号' }])
  // The preset was filed with state 1, so a filter on state 0 leaves it out.
  expect(ask('/api/custom/users_shop_apply', { key: '甲店', command: '0' }).data).toEqual([])

  // A function, because the same list is asked for again once the member is bound.
  const unbound = () => ask('/api/custom/no_users_list', { mobile_phone }).data
  const { user_id } = unbound()[0]!
  // toEqual allows no further fields, so the password hash would be noticed if the list gave it
  // out.
  expect(unbound()).toEqual([{ user_id, user_name, mobile_phone }])
  expect(ask('/api/custom/target_c_users', { user_id, target_c_id: '' })).toMatchObject(REFUSED)
  ask('/api/custom/add_c_users', { user_name, mobile_phone, user_id })
  expect(ask('/api/custom/add_c_users', { user_name, mobile_phone, user_id })).toMatchObject(REFUSED)
  expect(unbound()).toEqual([])
  // The new customer carries the member's id in `userid`. That link is the binding.
  expect(ask('/api/custom/get_customer_list', { page: 1, keyword: user_name }).data).toMatchObject([{ userid: user_id }])
  const target_c_id = addCustomer(records, { name: '另一家' }).customer_id
  // The other customer has no member yet, so it is the member's earlier binding that stands in the
  // way.
  expect(ask('/api/custom/target_c_users', { user_id, target_c_id })).toMatchObject(REFUSED)
})

test('a member whose number a customer has is bound to that customer, whatever both are called', () => {
  const { ask, records, member } = shops()
  const { user_id, mobile_phone } = member
  const { customer_id } = addCustomer(records, { name: '乙记茶餐厅', mobile_phone })
  // The names differ and the number is the same. Making a second customer is refused, and the
  // message names the one to bind instead.
  expect(ask('/api/custom/add_c_users', { user_id }).msg).toBe('客户“乙记茶餐厅”也用这个手机号，请直接绑定')
  ask('/api/custom/target_c_users', { user_id, target_c_id: customer_id })
  // One row in the result also shows that the refused attempt left no second customer behind.
  expect(records.find(Customers, { where: { mobile_phone } })).toMatchObject([{ customer_id, userid: user_id }])
  // Nobody shares a number that neither has.
  addCustomer(records, { name: '丙记' })
  expect(ask('/api/custom/add_c_users', { user_id: addMember(records, { user_name: '会员丁', mobile_phone: '' }).user_id }).msg).toBe(
    '转化成功',
  )
})

test('a merchant applies, and only the host decides', () => {
  const { first, second, ask } = shops()
  const rank = { rank_name: '金牌', sort_order: '1', entry_fee: '100', rebate: '5', deposit: '0' }
  const { rank_id } = ask('/api/custom/supplier_rank_save', rank).data
  // Gives the ids of the companies that the asker may apply to. The answer depends on who asks:
  // the second company is offered the first, but not the other way round.
  const hosts = (asker: typeof first) => asker.ask('/api/custom/supplier_apply_search', { type: '1' }).data.map((each) => each.supplier_id)
  const supplier_id = first.records.company!
  expect(hosts(second)).toContain(supplier_id)
  expect(hosts(first)).not.toContain(second.records.company)
  // The rank was saved by the host and is read here by the applicant, across companies.
  expect(second.ask('/api/custom/get_applyrank_list', { type: '1', supplier_id }).data).toContainEqual(expect.objectContaining({ rank_id }))

  const apply = () => second.ask('/api/custom/supplier_apply_insert', { type: '1', supplier_id, rank_id, entry_fee: '100', rebate: '5' })
  const { id } = apply().data
  // While one application to a host waits, another to the same host is refused.
  expect(apply()).toMatchObject(REFUSED)
  // The numbers of this filter are not those of a decision. A waiting application is found under
  // -2, whereas a decision of -2 stops one that was agreed, which is then found under -4.
  const under = (command: string) => ask('/api/custom/supplier_apply', { page: 1, limit: 10, command, key: '城东' }).data
  const decide = (audit_status: string, asker = first) => asker.ask('/api/custom/apply_edit', { id, audit_status }).status
  expect(under('-2')).toMatchObject([{ id, s_name: '永顺食品城东店', rank_name: '金牌', entry_fee: '100.00', command_name: '待审核' }])
  // The calls run from left to right on one application. The applicant cannot decide it, a waiting
  // one cannot be stopped, the host agrees, and what was agreed can no longer be refused.
  expect([decide('1', second), decide('-2'), decide('1'), decide('-1')]).toEqual([-1, -1, 1, -1])
  expect(second.ask('/api/custom/my_apply').data).toMatchObject([{ supplier_name: '永顺食品批发', command_name: '同意' }])
  decide('-2')
  expect([under('-1').length, under('-4').length]).toEqual([0, 1])
  // A stopped merchant may apply anew; the old application then stays stopped.
  apply()
  // `id` is still the old application, as apply() gave the new one an id of its own.
  expect(decide('1')).toBe(-1)
})

test('a merchant that the host adds is agreed at once, and holds only ranks of the host', () => {
  const { second, ask } = shops()
  // Both companies have a rank of the same name, so nothing but the owner tells the two ids apart.
  const [own, foreign] = [ask, second.ask].map((each) => each('/api/custom/supplier_rank_save', { rank_name: '金牌' }).data.rank_id)
  const add = (rank_id?: number) => ask('/api/custom/supplier_apply_insert', { type: '0', supplier_id: second.records.company, rank_id })
  expect(add(foreign)).toMatchObject(REFUSED)
  const { id } = add(own).data
  // Asked for anew at each call, because the number must follow the merchant's shop settings. It
  // is empty at first and appears after the change below, without any edit of the application.
  const phone = () =>
    ask('/api/custom/supplier_apply', { page: 1, limit: 10, command: '', key: '城东' }).data.find((row) => row.id === id)!.s_tel
  expect(phone()).toBe('')
  second.records.change(ShopConfigs, second.records.first(ShopConfigs)!.id, { service_phone: '13500000000' })
  expect(phone()).toBe('13500000000')
  expect(second.ask('/api/custom/my_apply').data).toMatchObject([{ command_name: '同意', supplier_rank_name: '金牌' }])
  expect(ask('/api/custom/remove_supplier_rank', { rank_id: own })).toMatchObject(REFUSED)
  expect(ask('/api/custom/edit_supplier_apply', { id, field: 'rank_id', value: foreign })).toMatchObject(REFUSED)
  // Even the host cannot change the state of an application by editing the field.
  expect(ask('/api/custom/edit_supplier_apply', { id, field: 'command', value: 1 })).toMatchObject(REFUSED)
  // The rank is the second company's own and the application concerns it, yet it may not edit:
  // that is for the host.
  expect(second.ask('/api/custom/edit_supplier_apply', { id, field: 'rank_id', value: foreign })).toMatchObject(REFUSED)
  // An empty value takes the rank off the merchant. Only then can the rank be removed, which was
  // refused above while it was in use.
  ask('/api/custom/edit_supplier_apply', { id, field: 'rank_id', value: '' })
  expect(ask('/api/custom/remove_supplier_rank', { rank_id: own }).status).toBe(1)
})

test('credit, shipping and posts are decided once; passed credit is the customer’s', () => {
  const { service, first, member, ask, records } = shops()
  // The member becomes a customer first, so passed credit has a customer to go to at once. The
  // second half of the test takes the opposite order.
  const { customer_id } = ask('/api/custom/add_c_users', { user_id: member.user_id }).data
  const { id } = applyForCredit(first, member, { facility: '8000', facility_time: '45' })
  // The filter counts differently from the decision: 1 lists what waits and 2 what was passed,
  // while a decision of 1 passes a request.
  const under = (status: string) => ask('/api/custom/facility_apply', { status }).data.map((each) => each.id)
  expect(under('1')).toContain(id)
  // The right to write members is not enough to decide. The endpoint asks for members.review.
  expect(colleague(service, 'members.write').ask('/api/custom/facility_apply_audit', { id, status: '1' })).toMatchObject(REFUSED)
  ask('/api/custom/facility_apply_audit', { id, status: '1' })
  expect(ask('/api/custom/facility_apply_audit', { id, status: '2' })).toMatchObject(REFUSED)
  expect(under('2')).toContain(id)
  ask('/api/custom/facility_apply_audit', { id: applyForCredit(first, member, { facility: '1', facility_time: '1' }).id, status: '2' })
  // A second request, for 1 over 1 day, was refused in between. The terms of the first must still
  // stand.
  expect(records.get(Customers, customer_id)).toMatchObject({ facility: '8000', facility_time: '45' })

  const later = addMember(records, { user_name: '会员丙', mobile_phone: '13622224444' })
  const granted = applyForCredit(first, later, { facility: '5000', facility_time: '15' })
  // The request is passed although there is no customer to write to. The terms wait in it until
  // bindMember copies them.
  expect(ask('/api/custom/facility_apply_audit', { id: granted.id, status: '1' }).msg).toContain('成为客户后')
  const made = ask('/api/custom/add_c_users', { user_id: later.user_id }).data
  expect(records.get(Customers, made.customer_id)).toMatchObject({ facility: '5000', facility_time: '15' })

  const firm = applyForShipping(first, { name: '乙', mobile: '', contacts: '', main_business: '', type: '', shipping_name: '', prove: '' })
  // The decision travels in audit_note. The refusal counts, and the attempt to pass the same
  // request afterwards fails.
  expect(['2', '1'].map((audit_note) => ask('/api/custom/shipping_apply_audit', { id: firm.id, audit_note }).status)).toEqual([1, -1])
  expect(ask('/api/custom/shipping_apply', { status: '3' }).data[0]).toMatchObject({ id: firm.id, status_type: '拒绝' })

  const { pid } = publishPost(first, member, { fid: 0, title: '乙的帖子', content: '' })
  // The first decision keeps its note, and the second, which would pass the post, changes nothing.
  expect([2, 1].map((status) => ask('/api/custom/users_post_audit', { pid, status, audit_note: '广告' }).status)).toEqual([1, -1])
  expect(ask('/api/custom/users_post_list', { key: '乙的', status: '3' }).data).toMatchObject([{ pid, audit_note: '广告' }])
})

test('cards are decided all together or not at all, and a member’s own is not written over', () => {
  const { first, member, ask } = shops()
  // This card carries the member's user_id, and that is why card_add may not write over it below.
  // The other card is made by the company.
  const own = handInCard(first, member, {}).id
  const { id } = ask('/api/custom/card_add', { name: '会员乙的同事' }).data
  const passed = () => ask('/api/custom/card_list', { key: '会员乙', audit_status: '2' }).data
  expect(ask('/api/custom/card_add', { id: own, name: '改' })).toMatchObject(REFUSED)
  // No card has the id 999999. One unknown id must stop the whole batch, so the existing card is
  // still undecided on the next line.
  expect(ask('/api/custom/change_card_status', { id: `${id},999999`, audit_status: '1' })).toMatchObject(REFUSED)
  expect(passed()).toEqual([])
  ask('/api/custom/change_card_status', { id: `${id},${own}`, audit_status: '1' })
  expect(passed()).toMatchObject([{ id, status_desc: '通过', audit_name: 'admin' }, { id: own }])
})

test('a value card’s balance follows its log; orders to ship are counted', () => {
  const { first, member, ask } = shops()
  bookValueCard(first, member, 1050, '充值')
  const { vc_id } = bookValueCard(first, member, -1050, '消费')
  // The balance is back at 0, so taking off even 1 fen is refused. The refusal writes no log row,
  // and the newest row below is still the one of -1050.
  expect(() => bookValueCard(first, member, -1, '消费')).toThrow('余额不足')
  expect(ask('/api/custom/valuecard_list', { key: '会员乙' }).data).toMatchObject([{ vc_id, money: '0.00' }])
  // Amounts are booked in fen and shown in yuan: -1050 reads -10.50. The balance before is the
  // balance after less the change, 0 + 1050 = 1050 fen.
  expect(ask('/api/custom/valuecard_log', { vc_id }).data[0]).toMatchObject({ money: '-10.50', before: '10.50', after: '0.00' })

  addMemberOrder(first, member, member, 100, { order_status: 2 })
  // The order is not rebated, which is stored as 0. A filter of '0' must find it and '1' must not.
  const orders = (rebate_ispay: string) => ask('/api/custom/users_order_list', { order_status: '2', rebate_ispay }).data
  expect([orders('0'), orders('1')]).toMatchObject([[{ status_desc: '待发货', status_rebate: '未返现' }], []])
  expect(Number(ask('/api/supplier/get_info').data.user_order_number)).toBe(1)
})

test('a company applies to a market once, and keeps one text of its micro-shop categories', () => {
  const { ask } = shops().second
  const market_type = ask('/api/supplier/market_list').data[0]!.market_id
  // Rank 99 is refused and does not count as an application, so the next try succeeds. The third
  // fails because the company has then applied.
  expect([99, 1, 1].map((rank_id) => ask('/api/supplier/market_insert', { market_type, rank_id }).status)).toEqual([-1, 1, -1])
  expect(ask('/api/supplier/market_list').data.map((each) => each.status_desc)).toEqual(['待审核', ''])

  // Status 0 says that nothing has been set yet, which is not a refusal.
  expect(ask('/api/custom/merchants_info').status).toBe(0)
  ask('/api/custom/merchants_set', { id: '', cate: '甲' })
  const { id } = ask('/api/custom/merchants_info').data
  // The id is left empty again, yet the second save must land on the same record and keep its id.
  ask('/api/custom/merchants_set', { id: '', cate: '甲，乙' })
  expect(ask('/api/custom/merchants_info').data).toEqual({ id, cate: '甲，乙', desc: '' })
})
