// What a company brings along when it moves in, and the records from elsewhere that finance looks over. Amounts are yuan texts.
import type { Decision } from './books'
import type { States } from './states'

/** The kind of the other party. It is also the kind of an opening debt: a supplier's is a payable, a customer's a receivable. */
export const CONTACT_TYPE = { supplier: 1, customer: 2 } as const
export type ContactType = (typeof CONTACT_TYPE)[keyof typeof CONTACT_TYPE]
export const CONTACT_NAMES: Record<number, string> = { 1: '供货商', 2: '客户' }
export const DEBT_NAMES: Record<number, string> = { 1: '期初应付', 2: '期初应收' }

/** How a debt came to light. The app's own forms write the first. */
export const DEBT_ORIGIN = { opening: 1, count: 2, reconciliation: 3 } as const
export const DEBT_ORIGIN_NAMES: Record<number, string> = { 1: '期初', 2: '盘点', 3: '对账' }

/** An opening payable or receivable. While it waits, finance also sees it as an adjustment. */
export interface OpeningDebt {
  id: number
  type: ContactType
  /** a code of `DEBT_ORIGIN` */
  type1: number
  contact_id: number
  contact_name: string
  /** the same name, as the list of its side calls it */
  suppliers_name?: string
  customer_name?: string
  amount: string
  note: string
  file_url: string
  status: Decision
  user_id: number
  user_name: string
  add_time: string
  /** empty while it waits */
  audit_user: string
  audit_time: string
}

export interface AccountOpeningBalance {
  id: number
  amount: string
  /** the kind of account, in words, and its number */
  type: string
  account: string
  note: string
  user_name: string
  add_time: string
}

export const WARRANTY_BUSINESS: Record<number, string> = { 1: '销售', 2: '线上销售', 3: '采购' }

export interface WarrantyChange {
  id: number
  warranty_sn: string
  new_warranty_sn: string
  type_name: string
  /** the day on which the warranty began, and those on which it ended before the change and ends now */
  add_time: string
  end_time: string
  new_end_time: string
  goods_name: string
  goods_attr: string
  goods_number: number
  /** the other party */
  contacts: string
  mobile_phone: string
  address: string
}

export const LEASE_STATE = { plan: 0, waits: 1, agreed: 2, refused: -1 } as const
export const LEASE_TAGS: States = {
  0: { name: '计划' },
  1: { name: '待审核', tone: 'wait' },
  2: { name: '已同意', tone: 'good' },
  [-1]: { name: '已拒绝', tone: 'bad' },
}
export const LEASE_KINDS: Record<number, string> = {
  1: '租用开单',
  2: '结算审核',
  3: '归还审核',
  4: '租用入库审核',
  5: '维修开单',
  6: '资产入库归还审核',
  7: '资产入库结算审核',
}

export interface LeaseDocument {
  id: number
  order_sn: string
  /** a code of `LEASE_KINDS` */
  type: number
  status: number
  contact_type: ContactType
  contact_id: number
  contact_name: string
  goods_name: string
  goods_attr_name: string
  goods_number: number
  amount: string
  note: string
  user_id: number
  user_name: string
  add_time: string
}

export const taxType: Record<number, string> = { 1: '年利率', 2: '月利率', 3: '日利率' }
export const cashType: Record<number, string> = { 1: '先息后本', 2: '等本等息', 3: '等额本金' }
export const shareHolding: Record<number, string> = { 1: '干股', 2: '虚拟股', 3: '期股', 4: '期权和注册股' }

export interface FinancingRequest {
  id: number
  add_time: string
  title: string
  /** the creditor */
  suppliers_id: number
  suppliers_name: string
  contacts: string
  salesman_name: string
  agent_name: string
  order_amount: string
  /** the term and the rates are texts with their units */
  pay_period: string
  end_day: string
  tax_type: number
  tax_rate: string
  interest: string
  dividend: string
  cash_type: number
  /** what has been paid of principal, interest and dividend */
  cash_price: string
  interest_ed: string
  dividend_ed: string
  shareholding: number
  equity_ratio: string
  note: string
  images: string[]
}
