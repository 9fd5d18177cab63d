// Debts from before the company moved in, and below 0 what had been paid ahead. They wait for finance, and once passed stand loose in the books.
import { DECISION, type Decision } from '@/contract/books'
import { yuan } from '@/contract/money'
import { CONTACT_TYPE, type ContactType, DEBT_NAMES, DEBT_ORIGIN, type OpeningDebt } from '@/contract/opening-balances'
import { bookArrears, bookPayable } from '../books/debts'
import { customer, standingOf, supplier } from '../books/sides'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { OpeningDebts, type StoredDebt } from './tables'

/**
 * Looks the contact up in the table of its side; whatever is not a customer is taken for a
 * supplier.
 */
export const contactName = (records: Records, type: ContactType, id: number) =>
  standingOf(records, type === CONTACT_TYPE.customer ? customer(id) : supplier(id)).name

/**
 * `type1` and `file_url` may be left out, and `addDebt` then fills them in.
 */
export type NewDebt = Pick<StoredDebt, 'type' | 'contact_id' | 'amount' | 'note'> & Partial<Pick<StoredDebt, 'type1' | 'file_url'>>

export function addDebt({ records, account: { user_id, user_name } }: Booker, debt: NewDebt) {
  // Refuses somebody whom the company does not have.
  contactName(records, debt.type, debt.contact_id)
  // Only 0 is refused; an amount below 0 is a deposit and goes on.
  if (!debt.amount) refuse('请输入金额，不能为0')
  const waiting = { status: DECISION.waits, audit_user: '', audit_time: '' }
  // The order of the spreads matters. What the caller gives replaces the two defaults, but status,
  // auditor and author come after it, so no caller can enter a debt that is already passed.
  return records.add(OpeningDebts, {
    type1: DEBT_ORIGIN.opening,
    file_url: '',
    ...debt,
    ...waiting,
    user_id,
    user_name,
    add_time: clock.now(),
  })
}

/**
 * Decides a waiting debt and, if it is passed, books it for its side. Both checks come before the
 * first write, so a refused call leaves the debt as it was.
 */
export function decideDebt(call: Booker, type: ContactType, id: number, status: Decision) {
  const { records, account } = call
  const debt = records.need(OpeningDebts, id)
  // Both sides share one table and one run of ids, so an id alone does not tell which side it
  // belongs to.
  if (debt.type !== type) refuse(`这不是${DEBT_NAMES[type]}记录`)
  if (debt.status !== DECISION.waits) refuse('该记录已经审核过了')
  records.change(OpeningDebts, id, { status, audit_user: account.user_name, audit_time: clock.now() })
  const book = type === CONTACT_TYPE.customer ? bookArrears : bookPayable
  // The amount is booked with its sign: -50000 fen leaves a customer 500 yuan ahead. Kind and id
  // are what the books check later sums by.
  if (status === DECISION.passed) book(call, { kind: 'openingDebt', id, sn: '' }, debt.contact_id, debt.amount, { note: debt.note })
}

/**
 * The name goes out twice, under the key of its side and as `contact_name` for the list that mixes
 * both. The amount turns from fen into yuan text, 30050 into '300.50'.
 */
export function debtRow(records: Records, debt: StoredDebt): OpeningDebt {
  const name = contactName(records, debt.type, debt.contact_id)
  const named = debt.type === CONTACT_TYPE.customer ? { customer_name: name } : { suppliers_name: name }
  return { ...debt, ...named, contact_name: name, amount: yuan(debt.amount) }
}
