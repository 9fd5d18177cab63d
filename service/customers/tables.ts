import { kind } from '../core/store'

export interface Customer {
  customer_id: number
  name: string
  mobile_phone: string
  /** 1 男, 2 女, 3 保密 */
  sex: number
  address: string
  contacts: string
  customer_code: string
  bind_phone: string
  more: string
  /** one brand id as text */
  brand_list: string
  /** shop category ids, comma list */
  goods_cate_list: string
  c_rank_id: number
  /** ids of customer categories; empty for 未分类 */
  cat_ids: number[]
  /** credit limit, as typed */
  facility: string
  facility_time: string
  salesman_id: number
  area: string
  qq: string
  email: string
  msn: string
  /** the customer's own user account, 0 for none */
  userid: number
  headimg: string
  photo: string[]
  /** fen: what the customer owes, and what was paid in advance */
  arrears: number
  advance: number
  add_time: string
}
export const Customers = kind<Customer>('customers', {
  id: 'customer_id',
  columns: {
    name: 'text',
    mobile_phone: 'text',
    customer_code: 'text',
    c_rank_id: 'whole',
    salesman_id: 'whole',
    arrears: 'whole',
    cat_ids: 'text',
  },
  indexes: [['name'], ['c_rank_id'], ['arrears'], ['salesman_id']],
})

export interface CustomerCategory {
  cat_id: number
  cat_name: string
  /** 0 at the top; there are three levels */
  parent_id: number
}
export const CustomerCategories = kind<CustomerCategory>('customer_categories', {
  id: 'cat_id',
  columns: { parent_id: 'whole' },
  indexes: [['parent_id']],
})

/** One of the nine star grades. */
export interface CustomerGrade {
  c_rank_id: number
  /** 1 to 9 */
  rank: number
  rank_name: string
  /** factor on the retail price, as typed; empty for none */
  price_rate: string
}
export const CustomerGrades = kind<CustomerGrade>('customer_grades', { id: 'c_rank_id', columns: { rank: 'whole' }, indexes: [['rank']] })

/** Every change of what a customer owes. */
export interface CustomerLedgerEntry {
  id: number
  customer_id: number
  /** fen, above 0 when the debt grew */
  amount: number
  /** fen owed afterwards */
  balance: number
  /** what it was, such as "销售单" or "收款" */
  reason: string
  bill_sn: string
  user_name: string
  add_time: string
}
export const CustomerLedger = kind<CustomerLedgerEntry>('customer_ledger', {
  columns: { customer_id: 'whole', add_time: 'text', amount: 'whole' },
  indexes: [['customer_id'], ['add_time']],
})
