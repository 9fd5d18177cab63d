// What waits for a decision, told to those who may take it.
import { FORM_STATE } from '@/contract/finance'
import { PaymentForms, ReceiptForms } from '@/service/books/tables/settlement'
import { collected } from '@/service/core/collected'
import type { Call } from '@/service/core/endpoints'
import { may, type Right } from '@/service/core/rights'
import type { Records } from '@/service/core/store'
import { waitingDocuments } from '@/service/finance/review'

export const TO_DO = /审批|审核|待办|待处理/

/** What an area has to be decided, and who may: it says so in a file `to-review.ts`. */
export type ToReview = [name: string, right: Right, count: (records: Records) => number][]

const ALL = { goods_info: '', key: '', user_id: 0, party_id: 0, start_time: '', end_time: '' }
/** Nobody needs to know how many more there are. */
const MOST = 100

const listsOf = (call: Call): ToReview => [
  ['销售单据', 'sales.review', () => waitingDocuments(call, 'customer', '', ALL, { limit: MOST, offset: 0 }).length],
  ['采购单据', 'purchasing.review', () => waitingDocuments(call, 'supplier', '', ALL, { limit: MOST, offset: 0 }).length],
  ['收款单', 'finance.review', (records) => records.count(ReceiptForms, { status: FORM_STATE.waits })],
  ['付款单', 'finance.review', (records) => records.count(PaymentForms, { status: FORM_STATE.waits })],
  ...collected<ToReview[number]>('to-review.ts'),
]

export function reviewsFor(call: Call): string {
  const waiting = listsOf(call).flatMap(([name, right, count]) => (may(call, right) ? { name, count: count(call.records) } : []))
  const named = waiting.filter(({ count }) => count).map(({ name, count }) => `${name} **${count < MOST ? count : `${MOST - 1}+`}** 项`)
  return named.length ? `等您审核的有${named.join('、')}。` : ''
}
