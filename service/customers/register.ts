// Adding customers and filing them into categories. Whoever makes a customer does it here.
import { type Customer, Customers } from '../books/tables/parties'
import { clock } from '../core/clock'
import { noTexts, optional, refuse, text } from '../core/fields'
import type { Records } from '../core/store'
import { CategoryPlaces, CustomerCategories } from './tables'

/** What is typed about a customer. */
export const customerTexts = {
  name: optional(text('客户名称', { max: 60 })),
  mobile_phone: optional(text('手机号', { max: 20 })),
  address: optional(text('地址')),
  contacts: optional(text('联系人', { max: 60 })),
  customer_code: optional(text('客户编号', { max: 60 })),
  bind_phone: optional(text('绑定电话', { max: 60 })),
  more: optional(text('备注')),
  brand_list: optional(text('授权品牌')),
  goods_cate_list: optional(text('授权分类')),
  facility: optional(text('授信额度', { max: 30 })),
  facility_time: optional(text('授信期限', { max: 30 })),
  area: optional(text('地区')),
  qq: optional(text('QQ', { max: 60 })),
  email: optional(text('邮箱', { max: 100 })),
  msn: optional(text('微信', { max: 60 })),
}

const blank = { ...noTexts(customerTexts), sex: 1, c_rank_id: 0, salesman_id: 0, userid: 0, headimg: '', photo: [] }

export function addCustomer(records: Records, { cat_ids = [], ...fields }: Partial<Customer> & { name: string }): Customer {
  const customer = records.add(Customers, { ...blank, add_time: clock.now(), ...fields, arrears: 0, advance: 0, cat_ids: [] })
  return fileCustomer(records, customer.customer_id, cat_ids)
}

/** Puts a customer into these categories in place of the former ones. Without any, or with 0, the customer is 未分类. */
export function fileCustomer(records: Records, customer_id: number, cat_ids: number[]): Customer {
  const chosen = [...new Set(cat_ids.filter((cat_id) => cat_id))]
  for (const cat_id of chosen) records.need(CustomerCategories, cat_id)
  records.removeAll(CategoryPlaces, { customer_id })
  for (const cat_id of chosen.length ? chosen : [0]) records.add(CategoryPlaces, { cat_id, customer_id })
  return records.change(Customers, customer_id, { cat_ids: chosen }) ?? refuse('没有找到客户')
}

/** The customer that a member of the web shop is, if any. */
export const customerOfMember = (records: Records, user_id: number) => (user_id ? records.first(Customers, { userid: user_id }) : undefined)
