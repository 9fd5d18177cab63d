import type { Sample } from '../core/sample'
import { ShippingPoints } from './tables'

const POINTS: [shipping_type: number, shipping_name: string, contacts: string, mobile_phone: string, address: string][] = [
  [1, '建材路门店', '周敏', '13700010001', '建材路 18 号'],
  [1, '城东仓库', '吴大力', '13700010002', '城东物流园 3 栋'],
  [2, '顺达货运', '老钱', '13700010003', '货运市场 12 号'],
  [3, '城市速递', '客服', '4000012345', ''],
  [4, '城东车队', '刘师傅', '13700010004', ''],
  [4, '城西车队', '马师傅', '13700010005', ''],
]

export function make({ records }: Sample) {
  for (const [shipping_type, shipping_name, contacts, mobile_phone, address] of POINTS)
    records.add(ShippingPoints, { shipping_type, shipping_name, contacts, mobile_phone, address })
}
