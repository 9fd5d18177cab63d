import { Customers } from '../books/tables/parties'
import type { Sample } from '../core/sample'
import { addMember, bindMember } from './register'

export const needs = ['customers']

/** They order in the web shop and are nobody's customer yet. */
const UNBOUND = [
  '林小姐',
  '老街坊火锅',
  '阿珍早餐',
  '周先生',
  '蓝天幼儿园',
  '陈记烧腊',
  '小满烘焙',
  '冯雅琴',
  '海岸咖啡',
  '顺发士多',
  '唐立新',
  '阿婆牛杂',
]

export function make(sample: Sample) {
  const { records } = sample
  // Two of three customers order in the web shop as well.
  const customers = records.find(Customers, { order: ['id'] }).filter((_, at) => at % 3)
  customers.forEach(({ customer_id, contacts, name, mobile_phone, add_time }) =>
    bindMember(records, customer_id, addMember(records, { user_name: contacts || name, mobile_phone, add_time }).user_id),
  )
  UNBOUND.forEach((user_name, at) =>
    sample.daysAgo((UNBOUND.length - at) * 5 + 20, 20, () => addMember(records, { user_name, mobile_phone: String(13_500_135_001 + at) })),
  )
}
