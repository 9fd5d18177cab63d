import { CLOCK } from '@/contract/field-work'
import { Customers } from '../books/tables/parties'
import type { Sample } from '../core/sample'
import { goodsPicture } from '../core/static-pictures'
import { ClockIns } from './tables'

export const needs = ['customers']

const POINTS = [
  { name: '南新路门店', address: '深圳市南山区南新路18号', lng: 113.9304, lat: 22.5332, distance_use: 200 },
  { name: '城东仓库', address: '深圳市龙岗区城东物流园3栋', lng: 114.1286, lat: 22.6841, distance_use: 300 },
]

/** who, and at which of the points */
const AT_WORK = [
  ['郑大勇', 1],
  ['孙建国', 1],
  ['李想', 0],
  ['刘芳', 0],
] as const

const VISITS = [
  [1, '好邻居便利店', '店长', '补货，介绍春节礼盒', '订了大米和菜籽油，礼盒下周再定', 113.9236, 22.5281],
  [0, '梅林天天便利', '老板', '对账、催收上月货款', '答应周五转账', 114.0452, 22.5687],
] as const

export function make(sample: Sample) {
  const points = POINTS.map((point) => ({ ...point, ...sample.ask('/api/admin/clock_set', point) }))
  for (const days of [1, 0])
    AT_WORK.forEach(([name, at], turn) => {
      const { id, lng, lat } = points[at]!
      const here = { type: CLOCK.work, clock_id: id, lng, lat: (lat + (turn + days) / 10_000).toFixed(4) }
      sample.daysAgo(days, 7.6 + turn / 5 + days / 13, () => sample.as(name).ask('/api/admin/add_clock', here))
    })
  for (const [days, name, post, purpose, plan, lng, lat] of VISITS) {
    const { customer_id, address, contacts, mobile_phone: mobile } = sample.one(Customers, { name })
    const visit = { type: CLOCK.visit, customer_id, address, contacts, mobile, post, purpose, plan, lng, lat }
    const { id } = sample.daysAgo(days, 10.4, () => sample.as('李想').ask('/api/admin/add_clock', visit))
    sample.records.change(ClockIns, id, { image: [goodsPicture('店')] })
  }
}
