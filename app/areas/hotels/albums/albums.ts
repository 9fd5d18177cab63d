import { paths } from '../paths'

/** The two albums: where their endpoints stand, and what these call the owner's id. */
export const ALBUMS = {
  hotel: { title: '酒店相册', api: '/api/hotel', owner: (id: string) => ({ id }), add: paths.addHotelPictures },
  room: { title: '房间相册', api: '/api/hotel_room', owner: (room_id: string) => ({ room_id }), add: paths.addRoomPictures },
} as const
