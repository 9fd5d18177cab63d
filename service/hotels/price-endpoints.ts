// A room's prices by day and by package. A save replaces all rows of its kind.
import type { RoomPrice } from '@/contract/hotels'
import { yuan } from '@/contract/money'
import { done, endpoint, rows, writing } from '../core/endpoints'
import { day, type Field, id, jsonRecords, price, refuse, required, text } from '../core/fields'
import { HotelRooms, type PriceTable, RoomPrices } from './tables'

/** It may stay empty. */
const count =
  (label: string): Field<string> =>
  (value, name) => {
    // The count stays text, so an empty field is kept as empty and not turned into 0. Up to nine
    // digits pass; 1.5 and -1 are refused.
    const typed = text(label)(value, name)
    return /^\d{0,9}$/.test(typed) ? typed : refuse(`${label}必须是整数`)
  }

/** 0 is a price; an empty field is none. */
const statedPrice: Field<number> = (value, name) => (text('价格')(value, name) ? price('价格')(value, name) : refuse('价格不能为空'))

const DAY = { date: required(day('日期'), '日期'), price: statedPrice, number: count('数量') }
/**
 * A package uses the same date field as a day, but it holds the package's name, such as 两晚. The
 * spread must come first, or the day check would win.
 */
const PACKAGE = { ...DAY, date: required(text('套餐名称', { max: 60 }), '套餐名称'), number_people: count('人数') }

/**
 * A room without saved prices gives an empty list, while an unknown room is refused. Prices leave
 * as yuan: 20000 fen is shown as 200.00.
 */
const reading = (of: PriceTable['of']) =>
  endpoint('hotels.read', { room_id: id() }, ({ room_id }, { records }) => {
    records.need(HotelRooms, room_id)
    const list = records.first(RoomPrices, { room_id, of })?.list ?? []
    return rows(list.map((row): RoomPrice => ({ ...row, price: yuan(row.price) })))
  })

const saving = (of: PriceTable['of'], deed: string, list: Field<PriceTable['list']>) =>
  writing('hotels.write', deed, { room_id: id(), list }, ({ room_id, list }, { records }) => {
    records.need(HotelRooms, room_id)
    const seen = new Set<string>()
    // seen.add returns the set, which is truthy, so a new date is noted and passed over; the first
    // date met again is the one found.
    const twice = list.find(({ date }) => seen.has(date) || !seen.add(date))
    if (twice) refuse(`${twice.date}重复了，请只保留一行`)
    // The id of the present record, or 0 for a new one, keeps a single record for each room and
    // kind, and its whole list is overwritten.
    records.save(RoomPrices, records.first(RoomPrices, { room_id, of })?.id ?? 0, { room_id, of, list })
    return done('保存成功')
  })

export default {
  '/api/hotel_room/datePrice': reading('days'),
  '/api/hotel_room/datePriceSet': saving('days', '修改日历价格', jsonRecords(DAY, '日历价格')),
  '/api/hotel_room/menuPrice': reading('packages'),
  '/api/hotel_room/menuPriceSet': saving('packages', '修改套餐价格', jsonRecords(PACKAGE, '套餐')),
}
