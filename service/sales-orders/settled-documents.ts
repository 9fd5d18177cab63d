import { yuan } from '@/contract/money'
import { refuse } from '../core/fields'
import { Accounts } from '../core/session'
import { openOf } from './road'
import type { SettledKind } from './settlement'
import { type SalesOrder, SalesOrders } from './tables'

const firstId = (list: string) => Number(list.split(',')[0]) || 0

export default [
  {
    type: 1,
    open: ({ records }, customer_id) =>
      records.find(SalesOrders, { where: { customer_id, open: { above: 0 } }, order: ['id'] }).map((order) => ({
        id: order.id,
        type: 1,
        order_sn: order.order_sn,
        add_time: order.add_time,
        order_amount: yuan(order.order_amount),
        cash_price: yuan(order.settled),
        back_price: yuan(order.returned),
        arrears_price: yuan(order.open),
        two_pay: order.receipt_id ? 1 : 0,
        salesman_id: order.salesman_id,
        salesman_name: records.get(Accounts, firstId(order.salesman_id))?.user_name ?? '',
        contract_sn: order.contract_sn,
        pay_period: order.pay_period,
      })),
    find: ({ records }, id) => records.get(SalesOrders, id),
    hold: ({ records }, id, receipt_id) => void records.change(SalesOrders, id, { receipt_id }),
    settle({ records }, id, amount) {
      const order = records.get(SalesOrders, id) as SalesOrder
      // A return may have been agreed to since the form was written.
      if (amount > order.open) refuse(`${order.order_sn}只剩${yuan(order.open)}待结算，请先修改收款单`)
      const settled = order.settled + amount
      records.change(SalesOrders, id, { settled, open: openOf({ ...order, settled }) })
    },
  },
] satisfies SettledKind[]
