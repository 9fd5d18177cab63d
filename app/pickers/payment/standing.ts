import { askService } from '@/app/shell/request'
import type { Side } from '@/contract/books'
import { money, toFen } from '@/contract/money'
import type { Debt } from './DebtLine.vue'

/**
 * How the company stands with a customer or supplier, as yuan texts; undefined for somebody who may not see it. `form_id` is a form
 * that is being corrected: it has taken nothing of their advance.
 */
export async function standingOf(side: Side, id: string | number, form_id?: number) {
  if (side === 'supplier') {
    const { status, data } = await askService('/api/suppliers/detail', { suppliers_id: id, form_id })
    if (status === 1) return { ...data, name: data.suppliers_name }
  } else {
    const { status, data } = await askService('/api/custom/get_user_info', { customer_id: id, form_id })
    if (status === 1) return data
  }
}

const WORDS = { customer: ['欠款', '预收'], supplier: ['应付款', '预付'] } as const

/** What was filed as paid ahead: "预收 ¥30.00"; empty for none. */
export const aheadText = (side: Side, advance_price?: string) => (toFen(advance_price) ? `${WORDS[side][1]} ${money(advance_price)}` : '')

/** The head of a page that is about one of them. */
export async function debtOf(side: Side, id: string): Promise<Debt | undefined> {
  const standing = await standingOf(side, id)
  if (!standing) return
  const { name, arrears_price: amount, waiting_price: waiting, advance_price } = standing
  return { name, caption: WORDS[side][0], amount, waiting, ahead: aheadText(side, advance_price) }
}
