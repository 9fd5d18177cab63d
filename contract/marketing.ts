// Activities and red envelopes of the web shop. Prices travel as texts in yuan; an empty one was left open.
import { withTones } from './states'

/** Each kind is a family of endpoints. */
export type ActivityKind = 'groupbuy' | 'seckill' | 'presale' | 'auction' | 'Favourable'

// States travel as their captions.
export const COMING = '未开始'
export const RUNNING = '进行中'
export const ISSUING = '发放中'
export const ENDED = '已结束'
export const USED = '已使用'
export const UNUSED = '未使用'

export const MARKETING_TAGS = withTones(
  Object.fromEntries([COMING, RUNNING, ISSUING, ENDED, USED, UNUSED].map((caption) => [caption, caption])),
  { [COMING]: 'wait', [ENDED]: 'off', [USED]: 'good', [UNUSED]: 'wait' },
)

/** Where a window closes: an end without a time lasts through its day, and no end for ever. */
export const lastMoment = (end: string) => end + '9999-12-31 23:59:59'.slice(end.length)

export const isBackwards = (start: string, end: string) => start > lastMoment(end)

export interface NamedGoods {
  goods_id: number
  goods_name: string
}

/** The price that holds once a quantity is reached. */
export interface Tier {
  amount: string
  price: string
}

export interface GroupBuyTerms {
  price_ladder: Tier[] | null
  restrict_amount: string
  deposit: string
  gift_integral: string
}

export interface PreSaleTerms extends GroupBuyTerms {
  /** when the balance is paid */
  retainage_start: string
  retainage_end: string
  deliver_goods: string
}

export interface FlashSaleTerms {
  price: string
  number: string
}

export interface AuctionTerms {
  deposit: string
  amplitude: string
  start_price: string
  /** empty: bids may rise without end */
  end_price: string
  /** kept as it is sent; it says nothing about the end price */
  no_top: string
}

export const ACT_RANGE = { all: '0', chosen: '3' } as const
export const ACT_TYPE = { amountOff: '1', discount: '2' } as const

export interface PromotionTerms {
  act_range: string
  act_type: string
  /** yuan off, or the discount as it is spoken: 8.5 is "8.5折" */
  act_type_ext: string
  /** the price of the one goods before the promotion */
  min_amount: string
  url: string
}

/** What all kinds tell, in lists and to their forms. */
export interface Activity {
  act_id: number
  act_name: string
  act_desc: string
  logo: string
  start_time: string
  end_time: string
  status: string
  specify_goods: NamedGoods[]
  /** the first of them, with its ordinary price: that of its cheapest specification where it has `more_prices` */
  goods_id: number
  goods_name: string
  goods_price: string
  more_prices: boolean
}

export type ActivityWith<Terms> = Activity & { ext_info: Terms | null }

/** Here `ext_info` is the price of the first tier. */
export type GroupBuyRow = ActivityWith<string>
export type PreSaleRow = ActivityWith<PreSaleTerms> & { now_price: string }
export type AuctionRow = ActivityWith<AuctionTerms> & { pai_price: { price: string; num: number } }
/** `now_price` is a price, or a discount such as "8.5折". */
export type PromotionRow = Activity & { now_price: string | null; min_amount: string; is_start: number }

export const SEND_TYPE = { coupon: '店铺优惠劵', order: '按订单发放红包', offline: '线下发放红包', bookmark: '收藏店铺发放红包' } as const
export const BONUS_ISSUE = { claimed: '自行领取', awarded: '指定用户' } as const
export const UNLIMITED = '不限'
export const ALL_GOODS = '0'

export interface RedEnvelope {
  type_id: number
  type_name: string
  send_type: string
  type_money: string
  min_goods_amount: string
  send_start_date: string
  send_end_date: string
  use_start_date: string
  use_end_date: string
  /** how many one member may hold */
  user_bonus_max: number
  /** how many are issued, or `UNLIMITED` */
  bonus_num: string
  bonus_issue: string
  bonus_start: string
  specify_goods: NamedGoods[] | typeof ALL_GOODS
}

/** Only shop coupons go by the name that they were given. */
export function envelopeName({ send_type, type_name, type_money }: Pick<RedEnvelope, 'send_type' | 'type_name' | 'type_money'>) {
  const names: Record<string, string> = {
    [SEND_TYPE.coupon]: type_name,
    [SEND_TYPE.order]: `下单成功奖励红包${type_money}元`,
    [SEND_TYPE.bookmark]: `收藏店铺奖励红包${type_money}元`,
    [SEND_TYPE.offline]: '扫码领红包',
  }
  return names[send_type] ?? ''
}

/** One envelope in a member's hands. */
export interface ClaimRow {
  bonus_id: number
  user_id: number
  /** the member's shop where the member is a customer, else the member's own name */
  user_name: string
  /** a time, or `UNUSED` */
  used_time: string
  order_id: string
}
