/*
 * Supplies sample queries for the hotel pages that open with an id, using records the service
 * really has.
 */
import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const { room_id, hotel_id } = (await ask('/api/hotel_room/list', { page: 1 })).data[0]!
  // Takes the second spot, so the sample data must hold at least two.
  const { cate_id } = (await ask('/api/tourist_cate/list', { page: 1 })).data[1]!
  const [hotel, room] = [{ id: hotel_id }, { id: room_id }]
  // A pair such as `[{}, hotel]` covers a form both blank and with a record.
  return {
    [paths.hotelForm]: [{}, hotel],
    [paths.hotel]: hotel,
    [paths.hotelAlbum]: hotel,
    [paths.addHotelPictures]: hotel,
    [paths.roomForm]: [{}, { ...room, hotel_id }],
    [paths.room]: room,
    [paths.roomAlbum]: room,
    [paths.addRoomPictures]: room,
    [paths.dayPrices]: room,
    [paths.packagePrices]: room,
    [paths.spotForm]: [{}, { id: cate_id }],
  }
}) satisfies SampleQueries
