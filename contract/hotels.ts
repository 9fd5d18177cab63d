// Hotels with their rooms, prices, albums and bookings; scenic spots.
import type { States } from './states'

/** Star classes and kinds of rooms, in the order in which forms offer them. */
export const HOTEL_RANKS = [
  { value: '5', name: '五星' },
  { value: '4', name: '四星' },
  { value: '3', name: '三星' },
  { value: '2', name: '两星及以下' },
]
export const ROOM_TYPES = ['钟点房', '特大床房', '大床房', '单人房', '双人房', '多人房'].map((name, at) => ({
  value: String(at + 1),
  name,
}))

export const HOTEL_STATUS = { closed: 0, open: 1 } as const
export const isOpen = ({ status }: Pick<Hotel, 'status'>) => Number(status) === HOTEL_STATUS.open
export const hotelTag = (hotel: Pick<Hotel, 'status'>): States[string] =>
  isOpen(hotel) ? { name: '营业', tone: 'good' } : { name: '休业', tone: 'off' }

export const BOOKING_STATUS = { unpaid: 1, paid: 2, checkedIn: 3, left: 4 } as const
export const BOOKING_TAGS: States = {
  1: { name: '待付款', tone: 'wait' },
  2: { name: '已付款' },
  3: { name: '已入住', tone: 'good' },
  4: { name: '已离店', tone: 'off' },
}

/** The `goods_nature` of the goods that routes are made of. */
export const ROUTE_GOODS = '2'

/** Empty texts where no region is chosen. */
export interface RegionIds {
  province_id: number | ''
  city_id: number | ''
  district_id: number | ''
}

export interface Hotel extends RegionIds {
  id: number
  hotel_name: string
  rank: number | ''
  rank_name: string
  tel: string
  address: string
  /** the region's names */
  address_info: string
  lng: string
  lat: string
  desc: string
  status: number
  create_time: string
  update_time: string
}

export interface HotelRoom {
  room_id: number
  room_name: string
  hotel_id: number
  hotel_name: string
  room_type: number | ''
  type_name: string
  /** how many such rooms there are, as it was typed */
  number: string
  desc: string
  create_time: string
  update_time: string
}

/** The price of a day, or of a package: then `date` holds the package's name. */
export interface RoomPrice {
  date: string
  price: string
  number: string
  /** packages only */
  number_people?: string
}

export interface AlbumImage {
  img_id: number
  original_url: string
  img_sort: number
}

export interface HotelBooking {
  id: number
  /** its number, which the guest's code carries */
  out_trade_no: string
  add_time: string
  hotel_name: string
  room_name: string
  order_amount: string
  pay_name: string
  pay_time: string
  contact_info?: { user_name: string; mobile: string; idcard: string }
  status: number
}

export interface ScenicSpot extends RegionIds {
  cate_id: number
  cate_name: string
  province_name: string
  city_name: string
  district_name: string
  img: string
  /** the ids of the route's goods in their order, joined by ","; and their names likewise */
  cate_goods: string
  cate_goods_name: string
}
