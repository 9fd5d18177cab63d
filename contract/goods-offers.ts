// Rows of the lists beside the catalogue.

/** A specification that customers can have for points. */
export interface ExchangeGoods {
  id: number
  goods_name: string
  goods_attr_name: string
  exchange_integral: string
  is_exchange: number
  is_hot: number
}

/** A line of a request for new ones, as it travels in a JSON text. */
export interface ExchangeGoodsLine {
  goods_id: number
  goods_attr_id: number
  exchange_integral: number | string
  is_hot: '0' | '1'
  is_exchange: '0' | '1'
}

/** A specification that is sold at a reduced price, with a note on its condition. */
export interface DiscountGoods {
  id: number
  goods_name: string
  attr_value: string
  /** before the reduction */
  price: string
  discount_price: string
  is_show: number
  mark: string
}

export interface DiscountGoodsLine {
  goods_id: number
  goods_attr_id: number
  discount_price: string
  is_show: '0' | '1'
  mark: string
}

/** A note that goods were lacking. */
export interface GoodsBooking {
  rec_id: number
  /** a code of `BOOKING_KINDS` */
  type: number | string
  type_name: string
  is_dispose: number
  user_name: string
  booking_time: string
  goods_name: string
  attr_value: string
  goods_number: string
  dispose_note: string
}
/** who missed the goods */
export const BOOKING_KINDS: Record<number, string> = { 0: '商家登记', 1: '客户登记' }

export interface GoodsBookingLine {
  goods_id: number
  goods_attr_id: number
  goods_number: string
  dispose_note: string
}

/** A specification of which less is free than the goods' warning level. */
export interface GoodsShortageRow {
  goods_id: number
  goods_sn: string
  merchant_number: string
  goods_name: string
  /** specification id and text */
  goods_attr: number
  goods_attr_name: string
  goods_number: string
  /** promised to customers */
  reviewed_number: string
  warn_number: string
  /** ordered from suppliers and still on its way */
  purchase_number: string
}

/** What a purchase order that starts from the shortage list is told of each ticked row. */
export type GoodsShortageEntry = Pick<GoodsShortageRow, 'goods_id' | 'goods_attr' | 'goods_attr_name'>

/** Goods of another merchant of the same area. */
export interface AreaGoods {
  id: number
  supplier_name: string
  tel: string
  goods_name: string
  address: string
}

/** Goods that members of the web shop offer. */
export interface MemberGoods {
  id: number
  goods_name: string
  goods_img: string
  shop_price: string
  /** 1 once looked at */
  is_check: number
  /** 1 once taken into the catalogue */
  check_status: number
}

/** What customers of one grade pay for a specification; empty where the goods' own grade price holds. */
export interface MemberPrice {
  /** part of the retail price */
  rank: string
  price: string
  usual_rank: string
  usual_price: string
}

/** The member prices of a specification: nine grades, one star first. */
export interface MemberPrices {
  /** its retail price as stored */
  shop_price: string
  grades: MemberPrice[]
}
