import { DRIVER_PAPERS } from '@/contract/delivery'
import type { Sample } from '../core/sample'
import { goodsPicture } from '../core/static-pictures'
import { COUNTRY, regionsUnder } from '../regions/regions'

const POINTS = [
  [1, '南新路门店', '13700010001', '南山区', '南新路 18 号，每天 8:00-19:00'],
  [1, '城东仓库', '13700010002', '龙岗区', '城东物流园 3 栋，周一至周六 7:30-17:30'],
  [2, '顺达货运', '13700010003', '宝安区', '货运市场 12 号，每天 16:00 发车'],
  [3, '城市速递', '0755-26001234', '南山区', '每天 17:00 上门取件'],
] as const

const DRIVERS = [
  ['郑大勇', '13700010004', '粤B6K218', '4.2 米厢式货车，跑南山、福田'],
  ['马建军', '13700010005', '粤BD90352', '新能源冷藏车，跑宝安、龙华'],
] as const

const under = (parent: number, name: string) => regionsUnder(parent).find(({ region_name }) => region_name === name)!.region_id

export function make({ ask }: Sample) {
  const province = under(COUNTRY, '广东省')
  const city = under(province, '深圳市')
  for (const [shipping_type, shipping_name, mobile, district, shipping_desc] of POINTS)
    ask('/api/shipping/add_edit', { shipping_type, shipping_name, mobile, province, city, district: under(city, district), shipping_desc })

  const papers = Object.fromEntries(Object.entries(DRIVER_PAPERS).map(([name, caption]) => [name, goodsPicture(caption[0]!)]))
  for (const [driver_name, mobile, car_number, sketch] of DRIVERS)
    ask('/api/shipping/add_edit_driver', {
      driver_name,
      mobile,
      car_number,
      driver_number: `4403000${mobile.slice(-5)}`,
      sketch,
      ...papers,
    })
}
