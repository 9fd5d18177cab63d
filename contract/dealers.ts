// Dealers, who sell the company's goods on, and the commission that distribution pays.

/** A dealer is no supplier, although the two share these names. Requests call the id `dealer_id`. */
export interface Dealer {
  suppliers_id: number
  suppliers_name: string
  contact: string
  phone: string
  address: string
  /** 0 for no group */
  cat_id: number
  /** the ids of province, city and district, joined by "," */
  area: string
}

export interface DealerGroup {
  cat_id: number
  cat_name: string
  cat_desc: string
  Sort: number
  /** of its dealers */
  number: number
  supplier_id: number
  parent_id: number
}

/** The shares of a commission in percent; they add up to 100. */
export interface CommissionSplit {
  id: number
  one_level: number
  two_level: number
  is_open: number
}

export const REBATE_RULE = { fixed: 1, percent: 2 } as const
const REBATE_TYPE = { balance: 1, points: 2 } as const

export const rebateRule = [
  { value: REBATE_RULE.fixed, name: '固定金额' },
  { value: REBATE_RULE.percent, name: '指定比例' },
]
export const rebateType = [
  { value: REBATE_TYPE.balance, name: '余额' },
  { value: REBATE_TYPE.points, name: '积分' },
]
export const rebateMode = [
  { value: 1, name: '分佣式' },
  { value: 2, name: '价差式' },
]

export interface DistributionGoods {
  id: number
  goods_id: number
  goods_name: string
  unit: string
  goods_number: number
  goods_attr_id: number
  goods_attr_value: string
  /** in the unit that `commissionUnit` names */
  commission: number
  /** to the minute, or empty */
  start_time: string
  end_time: string
  dis_type: number
  /** both are empty for a percentage */
  back_type: number | ''
  commission_type: number | ''
}

export const commissionUnit = ({ dis_type, back_type }: Record<'dis_type' | 'back_type', number | ''>) =>
  dis_type === REBATE_RULE.percent ? '%' : back_type === REBATE_TYPE.balance ? '元' : '积分'
