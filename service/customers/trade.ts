// What a customer bought: last month, this month, this year, and last.
import { yuan } from '@/contract/money'
import { clock } from '../core/clock'
import type { Records } from '../core/store'
import { SalesOrders } from '../sales-orders/tables'

/** passed by finance: to be shipped, shipped, done */
const SOLD = [2, 3, 4]

export function tradeOf(records: Records, customer_id: number) {
  const sold = { customer_id, order_status: SOLD }
  const [year = 0, month = 0] = clock.today().split('-').map(Number)
  const first = (months: number) => new Date(Date.UTC(year, month - 1 - months)).toISOString().slice(0, 10)
  const sum = (from: string, below?: string) => yuan(records.sum(SalesOrders, 'order_amount', { ...sold, add_time: { from, below } }))
  const last = records.first(SalesOrders, sold, ['-add_time'])
  return {
    l_m_money: sum(first(1), first(0)),
    m_money: sum(first(0)),
    y_money: sum(`${year}-01-01`),
    l_order_time: last?.add_time ?? '',
    l_order_money: last ? yuan(last.order_amount) : '',
    total_order: records.count(SalesOrders, sold),
  }
}
