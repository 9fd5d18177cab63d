// The albums of hotels and of rooms. They differ in the name of their owner's id alone.
import type { AlbumImage } from '@/contract/hotels'
import { done, endpoint, rows, writing, writingOnce } from '../core/endpoints'
import { id, refuse, texts, whole } from '../core/fields'
import type { Records } from '../core/store'
import { type Album, HotelPictures, HotelRooms, Hotels } from './tables'

const NAMES = { hotel: '酒店', room: '房间' }

/**
 * A hotel and a room may have the same id, so the album picks the table in which the owner is
 * looked up and also stands in the condition. Pictures with equal img_sort follow in the order of
 * their ids.
 */
function picturesOf(records: Records, album: Album, owner: number): AlbumImage[] {
  records.need<object>(album === 'hotel' ? Hotels : HotelRooms, owner)
  return records
    .find(HotelPictures, { where: { album, owner }, order: ['img_sort', 'id'] })
    .map(({ img_id, original_url, img_sort }) => ({ img_id, original_url, img_sort }))
}

/** New pictures stand last. */
function attach(records: Records, album: Album, owner: number, image: string[]) {
  // The list is sorted, so its last picture has the highest number: after 7, two new ones get 8
  // and 9. An empty album starts at 1.
  let img_sort = picturesOf(records, album, owner).at(-1)?.img_sort ?? 0
  // Checked before the first picture is added; a single empty entry refuses the whole upload.
  if (!image.length || image.includes('')) refuse('请先上传图片')
  for (const original_url of image) records.add(HotelPictures, { album, owner, original_url, img_sort: ++img_sort })
  return done('保存成功')
}

/**
 * With the album in the condition, the hotel route cannot delete a picture of a room. Nothing
 * removed means that no such picture exists in this album.
 */
const dropping = (album: Album) =>
  writing('hotels.write', `删除${NAMES[album]}图片`, { img_id: id() }, ({ img_id }, { records }) =>
    records.removeAll(HotelPictures, { album, img_id }) ? done('删除成功') : refuse('没有找到图片'),
  )

const sorting = (album: Album) =>
  writing('hotels.write', `修改${NAMES[album]}图片排序`, { img_id: id(), img_sort: whole('排序') }, ({ img_id, img_sort }, { records }) => {
    // The change below goes by img_id alone, so this count is what ties the picture to the album
    // and has to come first.
    if (!records.count(HotelPictures, { album, img_id })) refuse('没有找到图片')
    records.change(HotelPictures, img_id, { img_sort })
    return done('修改成功')
  })

const image = texts('图片')

/**
 * Hotel routes name the owner id, room routes room_id; behind that both run the same functions.
 */
export default {
  '/api/hotel/imgList': endpoint('hotels.read', { id: id() }, (sent, { records }) => rows(picturesOf(records, 'hotel', sent.id))),
  '/api/hotel/upload_goods_images': writingOnce('hotels.write', '添加酒店图片', { id: id(), image }, (sent, { records }) =>
    attach(records, 'hotel', sent.id, sent.image),
  ),
  '/api/hotel/drop_image': dropping('hotel'),
  '/api/hotel/edit_img_sort': sorting('hotel'),

  '/api/hotel_room/imgList': endpoint('hotels.read', { room_id: id() }, (sent, { records }) =>
    rows(picturesOf(records, 'room', sent.room_id)),
  ),
  '/api/hotel_room/upload_goods_images': writingOnce('hotels.write', '添加房间图片', { room_id: id(), image }, (sent, { records }) =>
    attach(records, 'room', sent.room_id, sent.image),
  ),
  '/api/hotel_room/drop_image': dropping('room'),
  '/api/hotel_room/edit_img_sort': sorting('room'),
}
