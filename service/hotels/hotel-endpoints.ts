/*
 * Lists, shows, saves, opens or closes, and deletes hotels. Rows hold codes for rank and region,
 * and the readable names are worked out by shown at each reading, so they follow the tables of
 * codes. Reading takes the right hotels.read, every change hotels.write. Rooms and pictures live
 * in tables of their own, which matters when a hotel is deleted.
 */
import { type Hotel, HOTEL_RANKS, HOTEL_STATUS } from '@/contract/hotels'
import { clock } from '../core/clock'
import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { type Field, flag, id, ids, longText, number, refuse, required, text } from '../core/fields'
import { paging } from '../core/paging'
import { regionText } from '../regions/regions'
import { checkRegion, regionFields } from '../regions/fields'
import { codeOf, nameOf } from './fields'
import { HotelPictures, HotelRooms, Hotels, type StoredHotel } from './tables'

const shown = (hotel: StoredHotel): Hotel => ({
  ...hotel,
  rank_name: nameOf(HOTEL_RANKS, hotel.rank),
  address_info: regionText(hotel.province_id, hotel.city_id, hotel.district_id),
})

/**
 * Reads the value twice: as a number to check the range, then as text, which is what gets stored.
 * The sign is ignored and the limit itself is allowed: for 180, both 180 and -180 pass and 180.5
 * is refused. A missing value counts as 0 and passes.
 */
const degrees =
  (label: string, most: number): Field<string> =>
  (value, name) =>
    Math.abs(number(label)(value, name) ?? 0) > most ? refuse(`${label}超出范围`) : text(label)(value, name)

export default {
  '/api/hotel/list': endpoint('hotels.read', { page: paging(), hotel_name: text('酒店名称') }, ({ page, hotel_name }, { records }) =>
    rows(records.find(Hotels, { where: { hotel_name: { has: hotel_name } }, ...page }).map(shown)),
  ),

  '/api/hotel/info': endpoint('hotels.read', { id: id() }, (sent, { records }) => found(shown(records.need(Hotels, sent.id)))),

  '/api/hotel/addEdit': writingOnce(
    'hotels.write',
    addOrEdit('酒店'),
    {
      id: id(),
      hotel_name: required(text('名称', { max: 60 }), '名称'),
      tel: text('电话', { max: 60 }),
      ...regionFields,
      address: text('地址'),
      lng: degrees('经度', 180),
      lat: degrees('纬度', 90),
      desc: longText('酒店详情'),
      rank: codeOf(HOTEL_RANKS, '星级'),
    },
    ({ id, ...sent }, { records }) => {
      checkRegion(sent)
      // Read once, so that update_time and create_time of a new hotel agree.
      const now = clock.now()
      const hotel = records.save(Hotels, id, { ...sent, update_time: now }, { status: HOTEL_STATUS.open, create_time: now })
      // The id comes from the saved row, since a new hotel has none in what was sent.
      return done(id ? '修改成功' : '添加成功', 1, { id: hotel.id })
    },
  ),

  '/api/hotel/editStatus': writing('hotels.write', '修改酒店状态', { id: id(), status: flag }, ({ id, status }, { records }) => {
    records.need(Hotels, id)
    records.change(Hotels, id, { status, update_time: clock.now() })
    return done(status === HOTEL_STATUS.open ? '已设为营业' : '已设为休业')
  }),

  '/api/hotel/batchDel': writing('hotels.write', '删除酒店', { ids: required(ids('酒店'), '酒店') }, (sent, { records }) => {
    // An id sent twice must be handled once: the second time its hotel would already be gone.
    for (const id of new Set(sent.ids)) {
      const { hotel_name } = records.need(Hotels, id)
      if (records.count(HotelRooms, { hotel_id: id })) refuse(`${hotel_name}还有房间，请先删除房间`)
      records.remove(Hotels, id)
      // Owner alone would also match the pictures of a room with the same id.
      records.removeAll(HotelPictures, { album: 'hotel', owner: id })
    }
    return done('删除成功')
  }),
}
