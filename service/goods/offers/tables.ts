import { kind } from '@/service/core/store'

/** A specification that customers can have for points. */
export interface Exchange {
  id: number
  goods_id: number
  goods_attr: number
  exchange_integral: number
  is_exchange: number
  is_hot: number
}
export const Exchanges = kind<Exchange>('exchanges')({
  columns: { goods_id: 'whole', goods_attr: 'whole' },
  indexes: [['goods_id'], ['goods_attr']],
})

/** A specification at a reduced price, for goods that are no longer as new. */
export interface Discount {
  id: number
  goods_id: number
  goods_attr: number
  /** fen */
  discount_price: number
  is_show: number
  mark: string
}
export const Discounts = kind<Discount>('discounts')({
  columns: { goods_id: 'whole', goods_attr: 'whole' },
  indexes: [['goods_id'], ['goods_attr']],
})

/** A note that goods were lacking. It keeps their name as it was. */
export interface Booking {
  rec_id: number
  /** a code of `BOOKING_KINDS` */
  type: number
  is_dispose: number
  user_id: number
  user_name: string
  goods_id: number
  goods_attr: number
  goods_name: string
  attr_value: string
  goods_number: number
  booking_time: string
  dispose_note: string
}
export const Bookings = kind<Booking>('goods_bookings')({
  id: 'rec_id',
  columns: { type: 'whole', goods_name: 'text', attr_value: 'text', goods_attr: 'whole', booking_time: 'text' },
  indexes: [['booking_time'], ['goods_attr', 'booking_time']],
})

/** Goods that members of the web shop offer. */
export interface MemberOffer {
  id: number
  goods_name: string
  goods_img: string
  /** fen */
  shop_price: number
  is_check: number
  /** the goods item made from it, 0 for none */
  goods_id: number
}
export const MemberOffers = kind<MemberOffer>('member_offers')()
