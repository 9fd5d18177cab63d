// Guests book and pay in the web shop. Here only the sample company and tests do it for them.
import { BOOKING_STATUS, type HotelBooking } from '@/contract/hotels'
import { toFen } from '@/contract/money'
import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import { nextNumber } from '../core/numbers'
import { HotelBookings, HotelRooms, Hotels } from './tables'

interface Wish extends Pick<HotelBooking, 'contact_info'> {
  room_id: number
  /** in yuan */
  amount: number
  /** how it was paid; without it the booking waits for its payment */
  pay_name?: string
}

export function bookRoom({ records }: Pick<Call, 'records'>, { room_id, amount, pay_name = '', contact_info }: Wish) {
  const { room_name, hotel_id } = records.need(HotelRooms, room_id)
  return records.add(HotelBookings, {
    out_trade_no: nextNumber(records, 'JD'),
    add_time: clock.now(),
    hotel_name: records.need(Hotels, hotel_id).hotel_name,
    room_id,
    room_name,
    order_amount: toFen(amount),
    pay_name,
    pay_time: pay_name && clock.now(),
    contact_info,
    status: pay_name ? BOOKING_STATUS.paid : BOOKING_STATUS.unpaid,
  })
}
