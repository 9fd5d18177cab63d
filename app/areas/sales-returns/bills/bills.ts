// What the lists of return bills have in common.
import type { Action } from '@/app/controls/card/actions'
import { dotted } from '@/app/controls/card/facts'
import type { FilterList } from '@/app/controls/filter-list/filter-list'
import { useRowActions } from '@/app/controls/paged-list/row-actions'
import { REASON, type Review } from '@/app/controls/review-list/review-list'
import { askService } from '@/app/shell/request'
import { asSeen } from '@/app/shell/seen'
import { money } from '@/contract/money'
import { BILL_STATE, type BillState, sales_return_bill_review_code, type SalesReturnBill } from '@/contract/sales-returns'

export const isApply = (paid: unknown) => ({ 1: '已付款', 0: '未付款' })[String(paid)] ?? ''

export const tabOf = (status: BillState, name: string, empty: string) => ({ name, given: { status: String(status) }, footer: { empty } })

const whose = (bill: SalesReturnBill) => dotted(bill.contacts, money(bill.order_amount))

interface OwnerSettings {
  edit: (bill: SalesReturnBill) => unknown
  /** how this list names a bill to the service */
  idOf: (bill: SalesReturnBill) => string | number
  /** the list also shows bills whose change is asked for */
  allStates?: () => boolean
}

/** A bill that waits, or was given back, can be edited and deleted; of a decided one, a change can be asked for. */
export function useBillActions(list: FilterList<SalesReturnBill>, { edit, idOf, allStates }: OwnerSettings) {
  const { act } = useRowActions(list)
  const remove = (bill: SalesReturnBill) =>
    act(bill, {
      question: {
        title: '确定删除吗？',
        content: [whose(bill), bill.paid_back && `已${bill.paid_back}会记回账户，请向客户收回这笔钱`].filter(Boolean).join('。'),
      },
      send: () => askService('/api/beginning/beginning_order_del', { order_id: idOf(bill) }),
    })
  const askForChange = (bill: SalesReturnBill) =>
    act(bill, {
      question: { title: '确定申请修改吗？', content: '财务同意后，可以修改或删除这张退货单，改好后重新审核' },
      send: () => askService('/api/beginning/beginning_order_apply', { order_id: idOf(bill) }),
      change: allStates?.() ? { status: BILL_STATE.changeAsked } : undefined,
    })

  return (bill: SalesReturnBill): Action[] => {
    const editable = bill.status === BILL_STATE.waits || !!bill.given_back
    return [
      { name: '删除', look: 'danger', run: () => remove(bill), when: editable },
      { name: '编辑', run: () => edit(bill), when: editable },
      { name: '申请修改', run: () => askForChange(bill), when: bill.status === BILL_STATE.decided && !editable },
    ]
  }
}

/** Finance's decisions on a bill of a list, each after its own question. */
export function useBillReview<T extends SalesReturnBill>(list: FilterList<T>, questions: Record<'pass' | 'refuse', string>): Review<T> {
  const { act, isBusy } = useRowActions(list)
  const decide = (verdict: 'pass' | 'refuse') => (bill: T) =>
    act(bill, {
      // Passing may pay money out.
      question: asking(`${dotted(whose(bill), bill.refund_name)}。${questions[verdict]}`, verdict),
      send: (reason) => decideBill(bill, verdict, reason),
    })
  return { pass: decide('pass'), refuse: decide('refuse'), isBusy }
}

/** Whoever refuses says why. */
export const asking = (content: string, verdict: 'pass' | 'refuse') => ({
  title: '提示',
  content,
  input: verdict === 'refuse' ? REASON : undefined,
})

export const decideBill = (bill: SalesReturnBill, verdict: 'pass' | 'refuse', note: string) =>
  asSeen(bill, () =>
    askService('/api/beginning/beginning_sale_audit', { status: sales_return_bill_review_code[verdict], id: bill.id, note }),
  )
