// What a customer bought: last month, this month, this year, and last.
import { yuan } from '@/contract/money'
import { clock } from '../core/clock'
import type { Records } from '../core/store'
import { CustomerLedger } from './tables'

export function tradeOf(records: Records, customer_id: number) {
  const bought = { customer_id, amount: { above: 0 } }
  const [year = 0, month = 0] = clock.today().split('-').map(Number)
  const first = (months: number) => new Date(Date.UTC(year, month - 1 - months)).toISOString().slice(0, 10)
  const sum = (from: string, to?: string) => yuan(records.sum(CustomerLedger, 'amount', { ...bought, add_time: { from, to } }))
  const last = records.first(CustomerLedger, bought)
  return {
    l_m_money: sum(first(1), first(0)),
    m_money: sum(first(0)),
    y_money: sum(`${year}-01-01`),
    l_order_time: last?.add_time ?? '',
    l_order_money: last ? yuan(last.amount) : '',
    total_order: records.count(CustomerLedger, bought),
  }
}
