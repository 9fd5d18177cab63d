// What a customer bought, after returns: last month, this month, this year. And the last order.
import { SELLING } from '@/contract/books'
import { yuan } from '@/contract/money'
import { TradeLines } from '../books/tables/trade'
import { clock } from '../core/clock'
import { days } from '../core/endpoints'
import type { Records } from '../core/store'

export function tradeOf(records: Records, customer_id: number) {
  const sold = { party_id: customer_id, kind: SELLING }
  const today = clock.today()
  const [year = 0, month = 0] = today.split('-').map(Number)
  const first = (months: number) => new Date(Date.UTC(year, month - 1 - months)).toISOString().slice(0, 10)
  const sum = (from: string, below?: string) => yuan(records.sum(TradeLines, 'amount', { ...sold, date: { ...days(from, today), below } }))
  // An order that was taken back adds up to none, and comes last.
  const [newest] = records.totals(TradeLines, {
    where: { ...sold, is_return: 0, date: days('', today) },
    by: ['date', 'bill_kind', 'bill_id'],
    sums: { orders: 'orders', amount: 'amount' },
    order: ['-orders', '-date', '-bill_id'],
    limit: 1,
  })
  const last = newest?.orders ? newest : undefined
  return {
    l_m_money: sum(first(1), first(0)),
    m_money: sum(first(0)),
    y_money: sum(`${year}-01-01`),
    l_order_time: last?.date ?? '',
    l_order_money: last ? yuan(last.amount) : '',
    total_order: records.sum(TradeLines, 'orders', { ...sold, date: days('', today) }),
  }
}
