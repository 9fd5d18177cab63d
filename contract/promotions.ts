// Group orders, lotteries and gifts with a goods item.

export const OPEN_NAMES: Record<number, string> = { 1: '开启', 0: '关闭' }

/** One specification on sale at a lower price, once enough people of a region join. */
export interface GroupOrder {
  act_id: number
  goods_name: string
  goods_attr_name: string
  is_open: number
  target_price: string
  /** seconds that a group has to fill up */
  wait_time: number
  min_number: number
  max_number: number
  start_time: string
  end_time: string
  address_info: string
}

export interface GroupOrderLine {
  goods_id: number
  goods_attr_id: number
  goods_name: string
  goods_attr_name: string
  target_price: string
  min_number: string
  max_number: string
  wait_time: string
  shop_price: string
}

export const PRIZE_TYPE = { none: '', points: '1', balance: '2' } as const
export const PRIZE_TYPES = [
  { value: PRIZE_TYPE.none, name: '无奖励' },
  { value: PRIZE_TYPE.points, name: '积分' },
  { value: PRIZE_TYPE.balance, name: '余额' },
] as const

/** A code that is unknown awards nothing. */
export const prizeType = (code: unknown) => PRIZE_TYPES.find(({ value }) => value === String(code)) ?? PRIZE_TYPES[0]

export interface LotteryPrize {
  id: number
  prize_name: string
  chance: number
  sort: number
  prize_type: string
  /** points or yuan, by the type */
  prize_val: string
}

export interface Lottery {
  id: number
  title: string
  /** member points taken for each draw */
  pay_points: number
  /** draws of one person in a day */
  day_num: number
  open: number
  desc: string
  /** how often members have drawn */
  sum: number
  prize_list: LotteryPrize[]
}

export interface Gift {
  goods_id: number
  goods_attr_id: number
  goods_name: string
  attr_value: string
  product_id: number
  unit: string
  goods_number: number
  /** base units in one `unit` */
  product_ratio: number
}

/** Who buys `limit_number` of the main goods gets the gifts. */
export interface GiftActivity {
  act_id: number
  act_name: string
  act_desc: string
  goods_id: number
  goods_name: string
  product_id: number
  limit_number: number
  /** 1: only with a customer's first purchase */
  is_first: number
  start_time: string
  end_time: string
}

export interface GiftActivityRow extends GiftActivity {
  ext_info: (Pick<Gift, 'goods_name' | 'unit' | 'goods_number'> & { goods_attr_name: string })[]
}
