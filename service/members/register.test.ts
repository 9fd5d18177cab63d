/*
 * Checks the rules of addMember and bindMember directly on the records, without endpoints, so
 * refusals are caught as thrown errors. One binding is made first, and each later attempt then
 * breaks a single rule against it.
 */
import { expect, test } from 'vitest'
import { Customers } from '../books/tables/parties'
import { notAmong } from '../core/store'
import { addCustomer } from '../customers/register'
import { named, owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'
import { addMember, bindMember } from './register'
import { Members } from './tables'

test('a number is one member of a company, bound once, to a customer who has no other', () => {
  const service = sampleService()
  const { records } = owner(service)
  const join = (mobile_phone: string, shop = records) => addMember(shop, { user_name: '会员甲', mobile_phone }).user_id
  const customer = (name: string) => addCustomer(records, { name }).customer_id
  // The third member has the first one's number but belongs to another company, where that number
  // is still free.
  const [first, second, foreign] = [join('13600000001'), join('13600000002'), join('13600000001', named(service, 'admin城东').records)]
  const [shop, canteen] = [customer('小店'), customer('食堂')]
  bindMember(records, shop, first)

  expect(() => join('13600000001')).toThrow('已经是会员')
  // `canteen` is free here and `second` is free on the next line, so each refusal can come from
  // one side only.
  expect(() => bindMember(records, canteen, first)).toThrow('该会员已经绑定')
  expect(() => bindMember(records, shop, second)).toThrow('该客户已经绑定')
  // The id exists, but only in the other company's records.
  expect(() => bindMember(records, canteen, foreign)).toThrow('没有找到会员')
  // All three members share a name, so the result shows that the bound one and the foreign one are
  // both left out.
  const unbound = records.find(Members, { where: { user_name: '会员甲', user_id: notAmong(Customers, 'userid', {}) } })
  expect(unbound.map(({ user_id }) => user_id)).toEqual([second])
})
