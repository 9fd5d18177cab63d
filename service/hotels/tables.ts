/*
 * Declares how hotels, rooms, prices, pictures, bookings and spots are stored. The types start
 * from the contract's where one fits, leave out names that can be looked up and hold money as
 * whole fen, so endpoints must convert on the way in and out. Each kind names the columns that the
 * endpoints search by.
 */
import type { AlbumImage, Hotel, HotelBooking, HotelRoom, RegionIds, RoomPrice } from '@/contract/hotels'
import { kind } from '../core/store'

export type StoredHotel = Omit<Hotel, 'rank_name' | 'address_info'>
export const Hotels = kind<StoredHotel>('hotels')({ label: '酒店', long: ['desc'], named: 'hotel_name', columns: { hotel_name: 'text' } })

/**
 * Both omitted names are worked out from hotel_id and room_type when a room is shown.
 */
export type StoredRoom = Omit<HotelRoom, 'hotel_name' | 'type_name'>
export const HotelRooms = kind<StoredRoom>('hotel_rooms')({
  id: 'room_id',
  label: '房间',
  long: ['desc'],
  named: 'room_name',
  columns: { room_name: 'text', hotel_id: 'whole' },
  indexes: [['hotel_id']],
})

/** A room's prices of one kind, in fen. They are read and replaced together. */
export interface PriceTable {
  id: number
  room_id: number
  of: 'days' | 'packages'
  /**
   * The price is a number in fen here, but yuan as text in RoomPrice: 20000 against 200.00.
   */
  list: (Omit<RoomPrice, 'price'> & { price: number })[]
}
export const RoomPrices = kind<PriceTable>('hotel_room_prices')({ columns: { room_id: 'whole', of: 'text' }, indexes: [['room_id']] })

export type Album = 'hotel' | 'room'
/**
 * The owner is a hotel's or a room's id, depending on album. The two may have the same number, so
 * search by both.
 */
export const HotelPictures = kind<AlbumImage & { album: Album; owner: number }>('hotel_pictures')({
  id: 'img_id',
  label: '图片',
  columns: { album: 'text', owner: 'whole', img_sort: 'whole' },
  indexes: [['album', 'owner', 'img_sort']],
})

/** It keeps the names under which it was made, and its amount in fen. */
export type StoredBooking = Omit<HotelBooking, 'order_amount'> & { room_id: number; order_amount: number }
/**
 * Deleting a room counts its bookings by room_id and status, which the second index serves.
 */
export const HotelBookings = kind<StoredBooking>('hotel_bookings')({
  label: '订单',
  columns: { out_trade_no: 'text', hotel_name: 'text', room_id: 'whole', status: 'whole' },
  indexes: [['out_trade_no'], ['room_id', 'status']],
})

export interface StoredSpot extends RegionIds {
  cate_id: number
  cate_name: string
  img: string
  /** ids of goods */
  route: number[]
}
export const ScenicSpots = kind<StoredSpot>('scenic_spots')({
  id: 'cate_id',
  label: '景点',
  named: 'cate_name',
  columns: { cate_name: 'text', province_id: 'whole', city_id: 'whole', district_id: 'whole' },
})
