// The wholesaler's side line: hotels that it supplies and sells rooms for, and outings for its customers.
import { gradePrices } from '@/contract/goods'
import { BOOKING_STATUS, HOTEL_STATUS, ROUTE_GOODS } from '@/contract/hotels'
import { toFen } from '@/contract/money'
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { goodsPicture } from '../core/static-pictures'
import { addGoods } from '../goods/new-goods'
import { RATES } from '../goods/sample'
import { COUNTRY, regionsUnder, regionText } from '../regions/regions'
import { bookRoom } from './outside'

export const needs = ['goods']

/** so long ago the hotels were entered */
const LISTED_DAYS = 60
const province_id = regionsUnder(COUNTRY).find(({ region_name }) => region_name === '广东省')!.region_id
const placeOf = (district_id: number) => ({ province_id, city_id: district_id - (district_id % 100), district_id })

type Room = [name: string, type: number, number: number, price: number]
const HOTELS: [name: string, rank: number, tel: string, district: number, street: string, lng: number, lat: number, rooms: Room[]][] = [
  ['荔园客栈', 2, '020-81930266', 440103, '恩宁路86号', 113.2396, 23.1139, []],
  [
    '流溪温泉山庄',
    4,
    '020-87836618',
    440117,
    '温泉东路112号',
    113.6512,
    23.6437,
    [
      ['温泉双床房', 5, 24, 458],
      ['家庭套房', 6, 6, 788],
    ],
  ],
  [
    '金沙湾度假酒店',
    5,
    '0755-25318800',
    440308,
    '盐梅路33号',
    114.3089,
    22.5965,
    [
      ['商务单人间', 4, 18, 368],
      ['豪华观海大床房', 3, 30, 688],
    ],
  ],
]

const GUESTS: [name: string, mobile: string, idcard: string, status: number][] = [
  ['黄志强', '13922201846', '440106198203150010', BOOKING_STATUS.left],
  ['林秀珍', '13710553927', '440104197911080020', BOOKING_STATUS.checkedIn],
  ['何家明', '13602487715', '440305199006210030', BOOKING_STATUS.paid],
  ['吴晓燕', '15918730264', '440606198712040040', BOOKING_STATUS.unpaid],
  ['郑海涛', '13826159083', '441900198505270050', BOOKING_STATUS.paid],
]

const SPOTS: [name: string, district: number, sign: string, route: Record<string, number>][] = [
  ['沙面岛', 440103, '', {}],
  ['流溪河森林公园', 440117, '林', { 荔枝园采摘一日游: 168, 温泉农家宴两日游: 498 }],
  ['大梅沙海滨公园', 440308, '海', { 渔港尝鲜一日游: 238 }],
]

function addRoom({ ask }: Sample, hotel_id: number, [room_name, room_type, number, price]: Room) {
  const desc = `<p>${room_name}，含早餐，14:00 后入住，12:00 前退房。</p>`
  const { room_id } = ask('/api/hotel_room/addEdit', { room_name, hotel_id, room_type, number, desc })
  const days = [1, 2, 3, 4].map((ahead) => ({
    date: clock.inDays(LISTED_DAYS + ahead),
    price: price + (ahead > 2 ? 80 : 0),
    number,
  }))
  ask('/api/hotel_room/datePriceSet', { room_id, list: days })
  ask('/api/hotel_room/menuPriceSet', { room_id, list: [{ date: '两晚含晚餐', price: price * 2 + 120, number: 5, number_people: 2 }] })
  ask('/api/hotel_room/upload_goods_images', { room_id, image: [...'床窗'].map(goodsPicture) })
  return { room_id, amount: price }
}

export function make(sample: Sample) {
  const { ask, records } = sample
  const rooms = sample.daysAgo(LISTED_DAYS, 10, () =>
    HOTELS.flatMap(([hotel_name, rank, tel, district, street, lng, lat, rooms]) => {
      const place = placeOf(district)
      const address = regionText(...Object.values(place)) + street
      const desc = `<p>${hotel_name}是永顺食品的长期供货单位，永顺客户订房享协议价。</p><p>免费停车，可承接订货会和团队用餐。</p>`
      const { id } = ask('/api/hotel/addEdit', { hotel_name, rank, tel, ...place, address, lng, lat, desc })
      if (rooms.length) ask('/api/hotel/upload_goods_images', { id, image: [...'楼厅园'].map(goodsPicture) })
      else ask('/api/hotel/editStatus', { id, status: HOTEL_STATUS.closed })
      return rooms.map((room) => addRoom(sample, id, room))
    }),
  )

  GUESTS.forEach(([user_name, mobile, idcard, status], at) =>
    sample.daysAgo(GUESTS.length - at, 9 + at, () => {
      const pay_name = status === BOOKING_STATUS.unpaid ? '' : '微信支付'
      const { id } = bookRoom(sample, { ...rooms[at % rooms.length]!, pay_name, contact_info: { user_name, mobile, idcard } })
      if (status >= BOOKING_STATUS.checkedIn) ask('/api/hotel/write_off', { id })
      if (status === BOOKING_STATUS.left) ask('/api/hotel/check_out', { id })
    }),
  )

  let count = 0
  const routeGoods = ([goods_name, price]: [string, number]) =>
    addGoods(records, {
      goods_name,
      goods_sn: `LY${1001 + count++}`,
      unit: '人',
      shop_price: toFen(price),
      grade_prices: gradePrices(String(price), RATES).map(toFen),
      goods_nature: ROUTE_GOODS,
      is_real: 0,
      is_on_sale: 1,
    }).goods_id
  for (const [cate_name, district, sign, route] of SPOTS) {
    const cate_goods = sample.daysAgo(100, 10, () => Object.entries(route).map(routeGoods).join())
    ask('/api/tourist_cate/addEdit', { cate_name, ...placeOf(district), cate_img: sign && goodsPicture(sign), cate_goods })
  }
}
