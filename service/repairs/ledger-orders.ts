/*
 * Turns a stored repair order into the order that the finance ledger reads, by way of the sales
 * orders' `ledgerOrder`, with the repair cost written out as a line.
 */
import { TRADING_TYPE } from '@/contract/finance'
import type { LedgerOrders } from '../finance/ledger-endpoints'
import { ledgerOrder } from '../sales-orders/sale'
import { yuan } from '@/contract/money'
import { RepairOrders } from './tables'

export default {
  bill_kind: 'repairOrder',
  type: TRADING_TYPE.repair,
  order(records, id) {
    const order = records.get(RepairOrders, id)
    if (!order) return
    // The fee is a line, so that the lines add up to the amount.
    const fee = {
      goods_thumb: '',
      goods_name: '维修费',
      attr_value: order.type_model,
      price: yuan(order.repair_cost),
      rate: '100',
      quantity: 1,
    }
    // Without a repair cost no fee line appears. The lines are copied, so the stored order keeps
    // its own.
    const lines = order.repair_cost ? [...order.lines, fee] : order.lines
    return {
      ...ledgerOrder(records, order, lines),
      consignee: order.order_contacts || order.customer_name,
      best_time: '',
      froms: '维修开单',
    }
  },
} satisfies LedgerOrders
