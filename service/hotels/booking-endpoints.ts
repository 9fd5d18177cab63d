// The desk: a paid booking is checked in, and later out, each once. The guest has paid elsewhere, so no money is booked.
import { BOOKING_STATUS, BOOKING_TAGS, type HotelBooking } from '@/contract/hotels'
import { yuan } from '@/contract/money'
import { done, endpoint, rows, writing, type WritingCall } from '../core/endpoints'
import { id, refuse, required, text } from '../core/fields'
import { paging } from '../core/paging'
import { HotelBookings, type StoredBooking } from './tables'

/**
 * The two steps form a chain, as check-out starts from the status that check-in sets. A booking
 * therefore cannot leave before it has come, and a repeated step finds the status already moved on
 * and is refused.
 */
const CHECK_IN = { name: '核销', from: BOOKING_STATUS.paid, to: BOOKING_STATUS.checkedIn }
const CHECK_OUT = { name: '离店', from: BOOKING_STATUS.checkedIn, to: BOOKING_STATUS.left }

function advance({ records, about }: WritingCall, booking: StoredBooking, step: typeof CHECK_IN | typeof CHECK_OUT) {
  // refuse throws, so nothing is changed after it. The message names the present status, for which
  // BOOKING_TAGS must have an entry.
  if (booking.status !== step.from) refuse(`该订单${BOOKING_TAGS[booking.status]!.name}，不能${step.name}`)
  records.change(HotelBookings, booking.id, { status: step.to })
  about(booking.out_trade_no)
  return done(`${step.name}成功`)
}

/**
 * Amounts are stored in fen and sent in yuan; order_amount has to follow the spread to replace the
 * stored one. Two routes share this list.
 */
const bookings = endpoint('hotels.read', { page: paging(), hotel_name: text('酒店名称') }, ({ page, hotel_name }, { records }) =>
  rows(
    records
      .find(HotelBookings, { where: { hotel_name: { has: hotel_name } }, ...page })
      .map((booking): HotelBooking => ({ ...booking, order_amount: yuan(booking.order_amount) })),
  ),
)

/**
 * Check-in finds its booking by order number or by id. In the scan route the sent fields are
 * themselves the condition, so a field added there would narrow the search.
 */
export default {
  '/api/hotel/users_order_list': bookings,
  '/api/hotel/order_list': bookings,

  '/api/hotel/write_off_scan': writing(
    'hotels.write',
    '核销酒店订单',
    { out_trade_no: required(text('订单编号'), '订单编号') },
    (sent, call) => advance(call, call.records.first(HotelBookings, sent) ?? refuse('没有找到订单'), CHECK_IN),
  ),
  '/api/hotel/write_off': writing('hotels.write', '核销酒店订单', { id: id() }, (sent, call) =>
    advance(call, call.records.need(HotelBookings, sent.id), CHECK_IN),
  ),
  '/api/hotel/check_out': writing('hotels.write', '办理离店', { id: id() }, (sent, call) =>
    advance(call, call.records.need(HotelBookings, sent.id), CHECK_OUT),
  ),
}
