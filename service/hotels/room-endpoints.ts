/*
 * Lists, shows, saves and deletes hotel rooms. A stored room holds only the hotel's id and the
 * code of its type, and shown adds the names to both the list and the single view. Saving ties a
 * room to an existing hotel, and deleting takes the room's prices and pictures along but waits for
 * guests who have paid and not yet left.
 */
import { BOOKING_STATUS, type HotelRoom, ROOM_TYPES } from '@/contract/hotels'
import { clock } from '../core/clock'
import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { id, ids, longText, refuse, required, text } from '../core/fields'
import { paging } from '../core/paging'
import type { Records } from '../core/store'
import { codeOf, nameOf } from './fields'
import { HotelBookings, HotelPictures, HotelRooms, Hotels, RoomPrices, type StoredRoom } from './tables'

/**
 * The hotel's name is looked up at each reading, so a renamed hotel shows at once; a missing hotel
 * gives an empty name.
 */
const shown = (records: Records, room: StoredRoom): HotelRoom => ({
  ...room,
  hotel_name: records.get(Hotels, room.hotel_id)?.hotel_name ?? '',
  type_name: nameOf(ROOM_TYPES, room.room_type),
})

export default {
  '/api/hotel_room/list': endpoint('hotels.read', { page: paging(), room_name: text('房间名称') }, ({ page, room_name }, { records }) =>
    rows(records.find(HotelRooms, { where: { room_name: { has: room_name } }, ...page }).map((room) => shown(records, room))),
  ),

  '/api/hotel_room/info': endpoint('hotels.read', { room_id: id() }, ({ room_id }, { records }) =>
    found(shown(records, records.need(HotelRooms, room_id))),
  ),

  '/api/hotel_room/addEdit': writingOnce(
    'hotels.write',
    addOrEdit('酒店房间'),
    {
      room_id: id(),
      room_name: required(text('房间名称', { max: 60 }), '房间名称'),
      hotel_id: required(id('酒店'), '酒店'),
      desc: longText('房间详情'),
      room_type: codeOf(ROOM_TYPES, '房型'),
      number: text('数量', { max: 20 }),
    },
    ({ room_id, ...sent }, { records }) => {
      // This stands before the save so that no room is stored under a hotel that does not exist.
      records.need(Hotels, sent.hotel_id)
      const now = clock.now()
      const room = records.save(HotelRooms, room_id, { ...sent, update_time: now }, { create_time: now })
      return done(room_id ? '修改成功' : '添加成功', 1, { room_id: room.room_id })
    },
  ),

  '/api/hotel_room/batchDel': writing('hotels.write', '删除酒店房间', { ids: required(ids('房间'), '房间') }, (sent, { records }) => {
    // The set drops repeated ids; otherwise the second round would look for a room that the first
    // had removed.
    for (const room_id of new Set(sent.ids)) {
      const { room_name } = records.need(HotelRooms, room_id)
      // Nobody here can end a booking that its guest never paid.
      if (records.count(HotelBookings, { room_id, status: [BOOKING_STATUS.paid, BOOKING_STATUS.checkedIn] }))
        refuse(`${room_name}还有未离店的订单，不能删除`)
      records.remove(HotelRooms, room_id)
      // Prices and pictures are found only through the room's id, so they go with it. Bookings
      // stay, under the names they were made with.
      records.removeAll(RoomPrices, { room_id })
      records.removeAll(HotelPictures, { album: 'room', owner: room_id })
    }
    return done('删除成功')
  }),
}
