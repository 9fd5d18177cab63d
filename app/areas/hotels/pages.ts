/*
 * Maps the hotel area's paths to functions that import their screens. Albums, picture forms,
 * prices and bookings each serve two paths with one screen, and `screenWith` supplies the values
 * that tell the two uses apart.
 */
import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

/**
 * Shared by the hotel and room albums, which differ only in `of`.
 */
const album = () => import('./albums/PhotoAlbum.vue')
const addPictures = () => import('./albums/AddPhotos.vue')
const prices = () => import('./rooms/RoomPrices.vue')
/**
 * `paths.bookings` uses this as it is, and `paths.orders` adds `desk: true`.
 */
const bookings = () => import('./bookings/BookingList.vue')

/**
 * Each path in paths.ts needs an entry here, or links.test.ts fails.
 */
export default {
  [paths.menu]: () => import('./bookings/HotelMenu.vue'),
  [paths.description]: () => import('./DescriptionEditor.vue'),
  [paths.hotels]: () => import('./hotels/HotelList.vue'),
  [paths.hotelForm]: () => import('./hotels/HotelForm.vue'),
  [paths.hotel]: () => import('./hotels/HotelDetails.vue'),
  [paths.hotelAlbum]: screenWith(album, { of: 'hotel' as const }),
  [paths.addHotelPictures]: screenWith(addPictures, { of: 'hotel' as const }),
  [paths.rooms]: () => import('./rooms/RoomList.vue'),
  [paths.roomForm]: () => import('./rooms/RoomForm.vue'),
  [paths.room]: () => import('./rooms/RoomDetails.vue'),
  [paths.roomAlbum]: screenWith(album, { of: 'room' as const }),
  [paths.addRoomPictures]: screenWith(addPictures, { of: 'room' as const }),
  [paths.dayPrices]: prices,
  [paths.packagePrices]: screenWith(prices, { packages: true }),
  [paths.bookings]: bookings,
  [paths.orders]: screenWith(bookings, { desk: true }),
  [paths.spots]: () => import('./spots/SpotList.vue'),
  [paths.spotForm]: () => import('./spots/SpotForm.vue'),
} satisfies PageTable
