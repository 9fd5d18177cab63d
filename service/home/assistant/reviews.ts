// What waits for finance, told to those who decide about it.
import { FORM_STATE } from '@/contract/finance'
import { PaymentForms, ReceiptForms } from '@/service/books/tables/settlement'
import type { Call } from '@/service/core/endpoints'
import { may, type Right } from '@/service/core/rights'
import { waitingDocuments } from '@/service/finance/review'

export const TO_DO = /审批|审核|待办|待处理/

const ALL = { goods_info: '', key: '', user_id: 0, party_id: 0, start_time: '', end_time: '' }
/** Nobody needs to know how many more there are. */
const MOST = 100

const LISTS: [name: string, right: Right, count: (call: Call) => number][] = [
  ['销售单据', 'sales.review', (call) => waitingDocuments(call, 'customer', '', ALL, { limit: MOST, offset: 0 }).length],
  ['采购单据', 'purchasing.review', (call) => waitingDocuments(call, 'supplier', '', ALL, { limit: MOST, offset: 0 }).length],
  ['收款单', 'finance.review', ({ records }) => records.count(ReceiptForms, { status: FORM_STATE.waits })],
  ['付款单', 'finance.review', ({ records }) => records.count(PaymentForms, { status: FORM_STATE.waits })],
]

export function reviewsFor(call: Call): string {
  const waiting = LISTS.filter(([, right]) => may(call, right)).map(([name, , count]) => ({ name, count: count(call) }))
  const named = waiting.filter(({ count }) => count).map(({ name, count }) => `${name} **${count < MOST ? count : `${MOST - 1}+`}** 张`)
  return named.length ? `等待财务审核的有${named.join('、')}。` : ''
}
