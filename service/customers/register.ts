// Adding customers and filing them into categories. Whoever makes a customer does it here.
import { type Customer, Customers } from '../books/tables/parties'
import { clock } from '../core/clock'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { CategoryPlaces, CustomerCategories } from './tables'

const blank = {
  mobile_phone: '',
  sex: 1,
  address: '',
  contacts: '',
  customer_code: '',
  bind_phone: '',
  more: '',
  brand_list: '',
  goods_cate_list: '',
  c_rank_id: 0,
  facility: '',
  facility_time: '',
  salesman_id: 0,
  area: '',
  qq: '',
  email: '',
  msn: '',
  userid: 0,
  headimg: '',
  photo: [],
}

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
