/*
 * Names the pages of hotels, rooms, bookings and spots for the page table, the function tree and
 * the tests. The description page takes its path from the editor control, so the two cannot drift
 * apart.
 */
import { DESCRIPTION_PAGE } from '@/app/controls/editor/description'

/**
 * The spots' paths begin with `pages-travel-management`, so a prefix does not tell which area owns
 * a page.
 */
export const paths = {
  menu: 'pages-hotel/hotel-management/hotel-management',
  /** forms open it through `DescriptionBlock` */
  description: DESCRIPTION_PAGE,
  hotels: 'pages-hotel/hotel/hotel',
  hotelForm: 'pages-hotel/add-hotel/add-hotel',
  hotel: 'pages-hotel/hotel-detail/hotel-detail',
  hotelAlbum: 'pages-hotel/hotel-photos/hotel-photos',
  addHotelPictures: 'pages-hotel/add-hotel-photos/add-hotel-photos',
  rooms: 'pages-hotel/hotel-room/hotel-room',
  roomForm: 'pages-hotel/add-hotel-room/add-hotel-room',
  room: 'pages-hotel/hotel-room-detail/hotel-room-detail',
  roomAlbum: 'pages-hotel/hotel-room-photos/hotel-room-photos',
  addRoomPictures: 'pages-hotel/add-hotel-room-photos/add-hotel-room-photos',
  dayPrices: 'pages-hotel/hotel-room-datePrice/hotel-room-datePrice',
  packagePrices: 'pages-hotel/hotel-room-menuPrice/hotel-room-menuPrice',
  bookings: 'pages-hotel/hotel-users-order-list/hotel-users-order-list',
  orders: 'pages-hotel/hotel-order-list/hotel-order-list',
  spots: 'pages-travel-management/tourist-cate-list/tourist-cate-list',
  spotForm: 'pages-travel-management/tourist-cate-addEdit/tourist-cate-addEdit',
}
