/*
 * Counts member orders that wait for shipping; whoever may not read members gets 0.
 */
import { MEMBER_ORDER } from '@/contract/members'
import { may } from '../core/rights'
import type { AreaFigures } from '../home/figures'
import { MemberOrders } from './tables'

export default ((call) => ({
  user_order_number: may(call, 'members.read') ? call.records.count(MemberOrders, { order_status: MEMBER_ORDER.unshipped }) : 0,
})) satisfies AreaFigures
