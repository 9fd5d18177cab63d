import { yuan } from '@/contract/money'
import { days } from '../core/endpoints'
import type { Where } from '../core/store'
import type { ReviewFilter, ReviewKind } from './review'
import { ChangeRequests, SalesOrders } from './tables'

const whereOf = ({ goods_info, key, user_id, customer_id, start_time, end_time }: ReviewFilter): Where => ({
  goods_names: { has: goods_info },
  user_id: user_id || undefined,
  customer_id: customer_id || undefined,
  add_time: days(start_time, end_time),
  any: [{ order_sn: { has: key } }, { customer_name: { has: key } }],
})

export default [
  {
    type: 1,
    waiting: ({ records }, filter, limit) =>
      records
        .find(SalesOrders, { where: { order_status: 1, ...whereOf(filter) }, order: ['-add_time', '-id'], limit })
        .map(({ id, order_sn, customer_name, user_name, add_time, order_amount, goods_names, note }) => ({
          id,
          type: 1,
          order_id: id,
          order_sn,
          customer_name,
          user_name,
          add_time,
          order_amount: yuan(order_amount),
          goods_names,
          note,
        })),
  },
  {
    type: 3,
    waiting: ({ records }, filter, limit) =>
      records.find(ChangeRequests, { where: { status: 0, ...whereOf(filter) }, order: ['-add_time', '-id'], limit }).map((request) => ({
        id: request.id,
        type: 3,
        order_id: request.order_id,
        order_sn: request.order_sn,
        customer_name: request.customer_name,
        user_name: request.user_name,
        add_time: request.add_time,
        order_amount: yuan(records.get(SalesOrders, request.order_id)?.order_amount ?? 0),
        goods_names: request.goods_names,
        note: request.apply_remarke,
      })),
  },
] satisfies ReviewKind[]
