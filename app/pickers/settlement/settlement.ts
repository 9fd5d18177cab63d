// Settling open documents, with a customer (a receipt form) or with a supplier (a payment form): the rows, their sums and the
// form's own fields. The request that says it all is each area's own.
import type { Check } from '@/app/controls/form/checks'
import type { Together } from '@/app/controls/record/merge'
import { inRed, modal } from '@/app/platform/dialogs'
import type { UndoneForm } from '@/contract/books'
import { FORM_PURPOSES } from '@/contract/finance'
import { money, sumOf, toFen, yuan } from '@/contract/money'
import { type OpenDocument, RECEIPT_KINDS } from '@/contract/sales-orders'
import { writeList } from '@/contract/underscore-list'
import { amountsOf, plain, type Said, type Sums, typed } from './amounts'

/** The words of each side. Receipt forms carry their kind by name, payment forms by code; the usual one stands first. */
export const SIDES = {
  customer: {
    party: '客户',
    act: '收款',
    verb: '收',
    kinds: RECEIPT_KINDS.map((name) => ({ value: name as string, name })),
    fromAdvance: FORM_PURPOSES.fromAdvance.receipt as string,
    asAdvance: FORM_PURPOSES.advance.receipt as string,
    forgiven: '客户不再欠这笔钱',
  },
  supplier: {
    party: '供货商',
    act: '付款',
    verb: '付',
    kinds: Object.values(FORM_PURPOSES).map(({ code, payment }) => ({ value: code as string, name: payment })),
    fromAdvance: FORM_PURPOSES.fromAdvance.code as string,
    asAdvance: FORM_PURPOSES.advance.code as string,
    forgiven: '不再欠供货商这笔钱',
  },
}
export type Side = keyof typeof SIDES

type Settleable = Pick<OpenDocument, 'id' | 'order_sn' | 'order_amount' | 'cash_price' | 'back_price' | 'arrears_price'> & {
  /** the code of its kind, on its side */
  type: number
  /** held by a form that waits for review */
  two_pay?: number
  undone_form?: UndoneForm
  form_sn?: string
}

/** An open document with the amount that is settled now. */
export interface PayRow extends Settleable {
  /** chosen */
  isShow: boolean
  checkout_price: string
}

/** What is said of a row. */
export type RowChoice = Partial<Pick<PayRow, 'isShow' | 'checkout_price'>>

export const payRow = <D extends Settleable>(document: D): D & PayRow => ({
  ...document,
  isShow: false,
  checkout_price: document.arrears_price,
})

/** What was chosen and typed stays when the document is read again, unless something else is open on it now. */
export const keepChoice = <R extends PayRow>(row: R, { isShow, checkout_price, arrears_price }: R): R =>
  row.arrears_price === arrears_price && !row.two_pay ? { ...row, isShow, checkout_price } : row

export const chosenOf = <R extends PayRow>(rows: readonly R[]) => rows.filter(({ isShow }) => isShow)

/** Over the chosen documents. */
export const sumsOf = (rows: readonly PayRow[]): Sums => ({
  sum: sumOf(chosenOf(rows), ({ checkout_price }) => toFen(checkout_price)),
  arrears: sumOf(chosenOf(rows), ({ arrears_price }) => toFen(arrears_price)),
})

/** What the documents that are paid have open: whoever pays is asked where a colleague has paid a part of them meanwhile. */
export const openAsRead = (rows: readonly PayRow[]) =>
  yuan(sumOf(chosenOf(rows), ({ checkout_price, arrears_price }) => (toFen(checkout_price) ? toFen(arrears_price) : 0)))

/** The chosen documents of one kind, each with its amount. */
export const settledList = (rows: readonly PayRow[], type: number) =>
  writeList(chosenOf(rows).flatMap((row) => (Number(row.type) === type ? [[row.id, row.checkout_price]] : [])))

/** The same for every kind of a side, each under the request key that carries it. */
export const settledLists = <Key extends string>(rows: readonly PayRow[], kinds: Record<number, { list: Key }>) =>
  Object.fromEntries(Object.entries(kinds).map(([type, { list }]) => [list, settledList(rows, Number(type))])) as Record<Key, string>

export interface Settlement {
  bill_type: string
  pay_type: 'cash' | 'draft' | 'transfer'
  pay_name: string
  said: Said
  note: string
  /** booked at once, without review */
  no_audit: boolean
}

/** For a form's `together`. The amounts of a payment make one another, and its purpose says where they come from. */
export const SETTLEMENT_VALUES: Together = [
  ['bill_type', 'said'],
  ['pay_type', 'pay_name'],
]

/** An emptied amount would count as all that is settled. */
export function moneyCheck(side: Side, { said }: Settlement): Check {
  const row = `实${SIDES[side].verb}金额`
  return [row, said.money ?? true, `请输入${row}`]
}

/**
 * Nothing is let off that nobody has said: where less money came than is settled, whoever saves says whether the rest is let off, or stays
 * owed on the last documents. False where they turned back to the form.
 */
export async function askOfRest<R extends PayRow>(
  side: Side,
  rows: R[],
  form: Settlement,
  change: (row: R, choice: RowChoice) => void = Object.assign,
): Promise<boolean> {
  const { sum } = sumsOf(rows)
  const { unsaid, total_pay_price, advance_price } = amountsOf(form.said, sum)
  if (!unsaid) return true
  const { verb, forgiven } = SIDES[side]
  const title = `少${verb}的 ${money(yuan(unsaid))} 怎么办？`
  const forgiving = `作为折扣：${forgiven}。`
  const settled = sum - unsaid
  // Whoever taps on by habit lets nothing off.
  const { confirm, loses } = settled
    ? await modal({
        title,
        content: `${forgiving}\n留作欠款：只结算 ${money(yuan(settled))}，其余照欠。`,
        confirmText: '留作欠款',
        cancelText: '返回修改',
        losingText: '作为折扣',
      })
    : await inRed(() => modal({ title, content: forgiving, confirmText: '作为折扣' }))
  if (!confirm && !loses) return false
  const isForgiven = !settled || loses
  // What was let off before stays as it was agreed: a percent of less would be another discount.
  const letOff = sum - toFen(total_pay_price) - toFen(advance_price) - (isForgiven ? 0 : unsaid)
  form.said = typed.discount(form.said, plain(letOff))
  if (isForgiven) return true
  let owed = unsaid
  for (const row of chosenOf(rows).reverse()) {
    const amount = toFen(row.checkout_price)
    const less = Math.min(owed, amount)
    if (less) change(row, less < amount ? { checkout_price: yuan(amount - less) } : { isShow: false })
    owed -= less
  }
  return true
}

export const newSettlement = (side: Side): Settlement => ({
  bill_type: SIDES[side].kinds[0]!.value,
  pay_type: 'cash',
  pay_name: '',
  said: {},
  note: '',
  no_audit: false,
})
