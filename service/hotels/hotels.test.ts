/*
 * Drives the hotel, room, booking and spot endpoints through ask, and reads the outcome from the
 * reply's status or from a list asked for afterwards. Each test opens books of its own, so none
 * depends on what another left behind. Where a room is needed, newRoom makes a hotel and a room
 * through the endpoints, while bookRoom writes a booking straight into the records, as a guest
 * would cause it.
 */
import { expect, test } from 'vitest'
import { openBooks } from '../books/check/check-books'
import { addGoods } from '../goods/new-goods'
import { named } from '../testing/people'
import { bookRoom } from './outside'

function newRoom({ ask }: ReturnType<typeof openBooks>) {
  ask('/api/hotel/addEdit', { hotel_name: '海景' })
  // The hotel's id is found by listing its name and taking the first row; the reply about the room
  // then adds room_id to it.
  const hotel_id = ask('/api/hotel/list', { page: 1, hotel_name: '海景', limit: 10 }).data[0]!.id
  return { hotel_id, ...ask('/api/hotel_room/addEdit', { room_name: '大床', hotel_id, room_type: 1, number: '5' }).data }
}

test('a hotel goes only after its rooms, and a room only after its last guest who has paid', () => {
  const admin = openBooks()
  const { ask } = admin
  const { hotel_id, room_id } = newRoom(admin)
  expect(ask('/api/hotel/batchDel', { ids: hotel_id }).status).toBe(-1)
  // This booking stays unpaid to the end, which shows that an unpaid one does not hold the room
  // back.
  bookRoom(admin, { room_id, amount: 200 })
  const { id } = bookRoom(admin, { room_id, amount: 200, pay_name: '微信支付' })
  // The room is refused before each step: first while the booking is paid, then while its guest is
  // checked in. After check_out it can go.
  for (const step of ['/api/hotel/write_off', '/api/hotel/check_out'] as const) {
    expect(ask('/api/hotel_room/batchDel', { ids: room_id }).status).toBe(-1)
    ask(step, { id })
  }
  ask('/api/hotel_room/batchDel', { ids: room_id })
  expect(ask('/api/hotel/batchDel', { ids: hotel_id }).status).toBe(1)
  // Both bookings outlive their room and hotel, since bookRoom copied the names into them. The
  // later booking is listed first.
  expect(ask('/api/hotel/order_list', { hotel_name: '海景' }).data).toMatchObject([
    { room_name: '大床', order_amount: '200.00', status: 4 },
    { status: 1 },
  ])
})

test('a save of prices replaces all rows of its kind, or none', () => {
  const admin = openBooks()
  const { ask } = admin
  const { room_id } = newRoom(admin)
  const [first, second] = ['2027-01-01', '2027-01-02'].map((date) => ({ date, price: '200', number: '3' }))
  ask('/api/hotel_room/menuPriceSet', { room_id, list: [{ date: '两晚', price: '0', number: '', number_people: '2' }] })
  ask('/api/hotel_room/datePriceSet', { room_id, list: [first, second] })
  // The second save names one day only, so the row for 2027-01-01 must vanish.
  ask('/api/hotel_room/datePriceSet', { room_id, list: [second] })
  // The bad row comes after a good one. Were rows stored one at a time, the first would show up in
  // the list below.
  for (const wrong of [{ date: '2027-1-1' }, { date: '' }, { price: '贵' }, { price: '' }, { price: '-1' }, { number: '1.5' }])
    expect(ask('/api/hotel_room/datePriceSet', { room_id, list: [first, { ...second, ...wrong }] }).status).toBe(-1)
  expect(ask('/api/hotel_room/datePrice', { room_id }).data).toEqual([{ ...second, price: '200.00' }])
  // The package saved at the start is still there: saving days leaves the other kind alone, and a
  // price of 0 is kept as 0.00.
  expect(ask('/api/hotel_room/menuPrice', { room_id }).data).toEqual([{ date: '两晚', price: '0.00', number: '', number_people: '2' }])
})

test('a paid booking is checked in once and out once, by its own shop alone', () => {
  const admin = openBooks()
  const { ask } = admin
  const inState = (wanted: number) =>
    ask('/api/hotel/users_order_list', { page: 1, limit: 10 }).data.filter(({ status }) => status === wanted)
  const scan = (out_trade_no: string, by = admin) => by.ask('/api/hotel/write_off_scan', { out_trade_no }).status
  const { id, out_trade_no } = inState(2)[0]!
  // Three refusals: a booking not yet paid, a number that does not exist, and a paid booking
  // scanned by another shop's user.
  expect([scan(inState(1)[0]!.out_trade_no), scan('JD0'), scan(out_trade_no, named(admin.service, 'admin城东'))]).toEqual([-1, -1, -1])
  expect(ask('/api/hotel/check_out', { id }).status).toBe(-1)
  // The first scan moves the booking from 2 to 3, so the repeats no longer find it paid.
  expect([1, 2, 3].map(() => scan(out_trade_no))).toEqual([1, -1, -1])
  expect(inState(3).map((each) => each.id)).toContain(id)
  expect([1, 2].map(() => ask('/api/hotel/check_out', { id }).status)).toEqual([1, -1])
  expect(inState(4).map((each) => each.id)).toContain(id)
})

test("an album keeps its order, and a room's picture is not a hotel's", () => {
  const admin = openBooks()
  const { ask } = admin
  const { room_id } = newRoom(admin)
  ask('/api/hotel_room/upload_goods_images', { room_id, image: ['/a.png', '/b.png'] })
  const { img_id } = ask('/api/hotel_room/imgList', { room_id }).data[0]!
  // Sorting the first picture at 9 puts it behind the second, hence b before a below.
  ask('/api/hotel_room/edit_img_sort', { img_id, img_sort: '9' })
  // The picture exists but belongs to a room's album, so the hotel's endpoint must refuse its id.
  expect(ask('/api/hotel/drop_image', { img_id }).status).toBe(-1)
  expect(ask('/api/hotel_room/imgList', { room_id }).data.map(({ original_url }) => original_url)).toEqual(['/b.png', '/a.png'])
})

test("a route's names stay paired with its goods; a spot lies in a real region", () => {
  const { ask, records } = openBooks()
  const [a, b] = ['上山,下海', '夜游'].map((goods_name) => addGoods(records, { goods_name }).goods_id)
  const region = { province_id: 2, city_id: 52, district_id: 110101 }
  ask('/api/tourist_cate/addEdit', { cate_name: '故宫', cate_goods: [a, b, a].join(), ...region })
  // The comma inside the first name comes back full-width, so splitting at the plain comma gives
  // three names for the three ids, the repeated one included.
  expect(ask('/api/tourist_cate/list', region).data).toMatchObject([
    { district_name: '东城区', cate_goods_name: '上山，下海,夜游,上山，下海' },
  ])
  // City 52 does not lie in province 3, and no goods have the id 999999.
  for (const wrong of [{ ...region, province_id: 3 }, { cate_goods: '999999' }])
    expect(ask('/api/tourist_cate/addEdit', { cate_name: '长城', ...wrong }).status).toBe(-1)
})
