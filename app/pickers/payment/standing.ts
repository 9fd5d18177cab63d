import { askService } from '@/app/shell/request'
import type { Side } from '@/contract/books'
import type { Debt } from './DebtLine.vue'

/** How the company stands with a customer or supplier, as yuan texts; undefined for somebody who may not see it. */
export async function standingOf(side: Side, id: string | number) {
  if (side === 'supplier') {
    const { status, data } = await askService('/api/suppliers/detail', { suppliers_id: id })
    if (status === 1) return { name: data.suppliers_name, arrears_price: data.arrears_price, advance_price: data.advance_price }
  } else {
    const { status, data } = await askService('/api/custom/get_user_info', { customer_id: id })
    if (status === 1) return { name: data.name, arrears_price: data.arrears_price, advance_price: data.advance_price }
  }
}

const DEBTS = { customer: '欠款', supplier: '应付款' }

/** The head of a page that is about one of them. */
export async function debtOf(side: Side, id: string): Promise<Debt | undefined> {
  const standing = await standingOf(side, id)
  return standing && { name: standing.name, caption: DEBTS[side], amount: standing.arrears_price }
}
