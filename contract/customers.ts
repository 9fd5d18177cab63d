/** A customer as lists show it. */
export interface CustomerRow {
  customer_id: number
  /** the customer's own user account, 0 for none */
  userid: number
  name: string
  contacts: string
  mobile_phone: string
  address: string
  headimg: string
  /** what the customer owes, and what it paid in advance, in yuan */
  arrears_price: string
  advance_price: string
  cat_info: CategoryName[]
}

export interface CategoryName {
  cat_id: number
  cat_name: string
}

/** A category with the figures of the customers in it and below it. */
export interface CustomerCategory extends CategoryName {
  total: number
  arrears_price: string
  /** where the whole tree was asked for */
  child_cate?: CustomerCategory[]
}

export interface CustomerGrade {
  c_rank_id: number
  rank_name: string
  /** the discount rate */
  rank: string
  total: number
}

/** What is stored of a customer as pages show it. */
export interface CustomerBase {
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
  /** credit limit, as typed */
  facility: string
  facility_time: string
  salesman_id: number
  area: string
  qq: string
  email: string
  msn: string
  photo: string[]
  /** the customer's own user account, 0 for none */
  userid: number
  headimg: string
}

/** Everything about one customer. Amounts are yuan texts. */
export interface CustomerDetail extends CustomerBase {
  /** ids as a comma list; 0 for 未分类 */
  cat_id: string | number
  cat_info: CategoryName[]
  /** what the customer owes, and what it paid in advance */
  arrears_price: string
  advance_price: string
  /** what a form can use of the advance: others that wait for review have taken their part, the one named by `form_id` has not */
  unused_advance: string
  /** what forms that wait for review are about to settle */
  waiting_price: string
  /** what the ids above stand for */
  brand_name: string
  goods_cate_names: string
  rank_name: string
  salesman_name: string
  /** trade of last month, this month and this year, and the last one */
  l_m_money: string
  m_money: string
  y_money: string
  l_order_time: string
  l_order_money: string
  total_order: number
}

/** 未分类: the customers in no category. */
export const NO_CATEGORY: CategoryName = { cat_id: 0, cat_name: '未分类' }

export const SEXES = [
  { value: 1, name: '男' },
  { value: 2, name: '女' },
  { value: 3, name: '保密' },
]

/** The nine grades of customers, the lowest first. */
export const STARS = ['一星客户', '二星客户', '三星客户', '四星客户', '五星客户', '六星客户', '七星客户', '八星客户', '九星客户']

/** How a customer pays. The service recognises the money account by this text. */
export const PAY_WAYS = [
  { value: 1, name: '现金' },
  { value: 3, name: '微信' },
  { value: 4, name: '支付宝' },
  { value: 5, name: '网银' },
]
export const bankText = ({ bname2, account_number }: { bname2: string; account_number: string }) => `${bname2}(${account_number})`

/** A change of what a customer owes. */
export interface ArrearsPointsEntry {
  id: number
  /** what happened */
  type: string
  price: string
  /** owed afterwards */
  tatol_price: string
  integral: number
  account_name: string
  /** typed with a payment */
  marke: string
  add_time: string
}

/** A colleague's note on a visit. */
export interface FollowUpRecord {
  id: number
  create_time: string
  headimg: string
  user_name: string
  depart_name: string
  content: string
  img: string[]
  address: string
  /** both 0 for a visit without a position */
  lng: number
  lat: number
}

/** A look at goods in the web shop; `customer_id` is 0 for a visitor who is nobody's customer. */
export interface BrowseRecord {
  id: number
  user_name: string
  customer_id: number
  customer_name: string
  goods_name: string
}
