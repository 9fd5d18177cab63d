// Payment forms in every state. Receipt forms come with the sales.
import { yuan } from '@/contract/money'
import type { Sample } from '../core/sample'
import { PurchaseOrders } from '../purchasing/tables'

export const needs = ['purchasing']

type Goal = 'waits' | 'passed' | 'refused' | 'reversed'
const BY_BANK = { pay_type: 'transfer', pay_name: '工商银行 尾号8801' } as const

// days ago | what became of it | which of the open purchases, from the oldest | the share that it settles | note
const PAYMENTS: [days: number, goal: Goal, order: number, share: number, note: string][] = [
  [24, 'passed', 0, 0.5, '按合同先付一半'],
  [12, 'reversed', 1, 1, '付错账户'],
  [9, 'passed', 2, 1, '月结，抹零'],
  [5, 'refused', 3, 1, '发票还没到'],
  [1, 'waits', 1, 1, '重新付款'],
  [0, 'waits', 4, 0.5, ''],
]

export function make(sample: Sample) {
  const { records } = sample
  const finance = sample.as('刘芳')
  const bought = records.find(PurchaseOrders, { where: { open: { above: 0 } }, order: ['add_time'] })
  for (const [days, goal, at, share, note] of PAYMENTS) {
    const order = bought[at]!
    const amount = Math.round(order.open * share)
    const off = note.includes('抹零') ? amount % 1000 : 0
    const discount = { zekou_price: yuan(off), zekou: off ? (100 - (100 * off) / amount).toFixed(2) : '100' }
    sample.daysAgo(days, 9.5, () => {
      const pay_list = `${order.id}_${yuan(amount)}`
      const { id } = finance.ask('/api/supplier_purchase/batch_confirm_pay', { pay_list, ...BY_BANK, ...discount, note })
      if (goal !== 'waits') sample.ask('/api/finance/pay_form_audit', { id, status: goal === 'refused' ? '-1' : '1' })
      if (goal === 'reversed') sample.ask('/api/finance/rollback_pay_form', { id })
    })
  }
}
