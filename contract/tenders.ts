// Tenders that the company publishes, and the bids on them. Amounts are texts in yuan.
import type { UnitRow } from './goods'

export const MARKET_TYPES = [
  { value: '', name: '全部' },
  { value: '1', name: '机电' },
  { value: '4', name: '建材' },
  { value: '5', name: '农资' },
  { value: '6', name: '日用品' },
  { value: '7', name: '电器' },
  { value: '8', name: '食品酒水' },
  { value: '9', name: '文旅' },
  { value: '10', name: '汽车配件' },
]

export const TENDER_TYPES = [
  { value: '0', name: '普通招标' },
  { value: '1', name: '邀请招标' },
  { value: '2', name: '竞价招标' },
]

/** Who may bid. */
export const TENDER_OBJECTS = [
  { value: '0', name: '全部' },
  { value: '1', name: '商家' },
  { value: '2', name: '会员' },
]

export interface TenderLine {
  goods_id: number
  goods_name: string
  goods_thumb: string
  /** specification, and its text; empty where the goods are wanted as a whole */
  goods_attr: number | ''
  attr_value: string
  product_id: number | ''
  /** the quantity counts in this unit, which holds `product_ratio` base units */
  unit: string
  product_ratio: number
  unit_list: UnitRow[]
  /** empty where it is left open */
  goods_number: number | ''
}

export interface TenderInvitation {
  id: number
  title: string
  note: string
  /** a day or a moment; empty for none */
  deadline: string
  market_type: string
  tender_type: string
  tender_object: string
  /** empty for none */
  bond: string
  goods_list: TenderLine[]
  /** who published it */
  user_id: number
  user_name: string
  add_time: string
}

export interface TenderRow extends TenderInvitation {
  bidder_total: number
  /** its deadline has passed */
  is_over: boolean
}

export interface TenderBid {
  id: number
  bidder_name: string
  contact: string
  phone: string
  /** for all the goods */
  total_price: string
  note: string
  add_time: string
}
