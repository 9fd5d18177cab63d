import { MEMBER_ORDER } from '@/contract/members'
import type { AreaFigures } from '../home/figures'
import { MemberOrders } from './tables'

export default (({ records }) => ({
  user_order_number: records.count(MemberOrders, { order_status: MEMBER_ORDER.unshipped }),
})) satisfies AreaFigures
