// Those whom the company buys from. Amounts are texts in yuan.
import type { States } from './states'

/** Where direct purchasing stands with a supplier who sells on this platform too. */
export const DIRECT_STATE = { none: 0, asked: 1, agreed: 2, refused: -1 } as const

export const DIRECT_TAGS: States = {
  [DIRECT_STATE.asked]: { name: '待供货商同意', tone: 'wait' },
  [DIRECT_STATE.agreed]: { name: '供货商已同意', tone: 'good' },
  [DIRECT_STATE.refused]: { name: '供货商已拒绝', tone: 'bad' },
}

export interface SupplierBase {
  suppliers_id: number
  suppliers_name: string
  contact: string
  phone: string
  tel: string
  address: string
  suppliers_code: string
  fax: string
  email: string
  suppliers_desc: string
  /** credit limit and term, as typed */
  facility: string
  facility_time: string
  /** province, city and district ids, joined by "," */
  area: string
  /** 0 for none */
  cat_id: number
  /** a code of `DIRECT_STATE` */
  is_scm: number
  /** the company of this platform that the supplier is, for direct purchasing; 0 for none */
  to_supplier_id: number
  add_time: string
}

export interface SupplierDetail extends SupplierBase {
  /** what is owed to the supplier, and what was paid in advance */
  arrears_price: string
  advance_price: string
  /** what a form can use of the advance, as for a customer; lists leave out this and the next */
  unused_advance?: string
  /** what forms that wait for review are about to settle */
  waiting_price?: string
}

export interface SupplierCategory {
  cat_id: number
  cat_name: string
  cat_desc: string
  /** the lowest stands first */
  sort: number
  /** how many suppliers it has */
  number: number
}

/** Where a supplier is paid to. */
export interface SupplierBankAccount {
  bankaccount_id: number
  suppliers_id: number
  /** the holder */
  account: string
  account_number: string
  /** the bank, and its number */
  bname: string
  bname2: string
  /** only noted, and in no book; may be empty */
  balance: string
  /** addresses of the pictures of payment codes */
  wechat: string[]
  alipay: string[]
}

/** Money paid to a supplier; below 0 it was paid back. */
export interface SupplierFundEntry {
  id: number
  add_time: string
  type: string
  /** the money account, and the number of the document */
  account_name: string
  bill_sn: string
  /** paid, let off, and both together */
  price: string
  discount_price: string
  tatol_price: string
  marke: string
}

interface ReportedGoods {
  /** only tells the rows apart */
  id: string
  goods_name: string
  /** the base unit, in which quantities count */
  unit: string
  /** the specification's text */
  goods_attr: string
}

/** All that was bought or sold of one specification, after returns. */
export interface SupplierSummaryRow extends ReportedGoods {
  all_number: number
  all_total_price: string
}

/** What one document has of it; a return counts below 0. */
export interface SupplierLineRow extends ReportedGoods {
  goods_number: number
  total_price: string
  bill_name: string
  bill_sn: string
  date: string
}

export type SupplierReportRow = SupplierSummaryRow | SupplierLineRow
