// The one place where debts change: what customers owe, and what is owed to suppliers.
import { BILL_KINDS, type Side } from '@/contract/books'
import { sumOf } from '@/contract/money'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { type Bill, entriesOf, stamp } from './bills'
import { payFromPot } from './loose'
import { bookMoney } from './money'
import { servedBy } from './sellers'
import { changeDebts, customer, type Party, SIDES, standingOf, supplier } from './sides'
import type { DebtEntry } from './tables/debts'

type Change = Pick<DebtEntry, 'amount'> & Partial<Omit<DebtEntry, 'amount'>>
type Remarks = Partial<Pick<DebtEntry, 'reason' | 'note'>>

/** Fen. A greater debt could not be typed into its payment. */
const MOST_OWED = 1e14 - 1

/** What of an entry stands on no document. Earlier versions told it by the kind alone. */
const looseIn = ({ loose, amount, bill_kind }: Pick<DebtEntry, 'loose' | 'amount' | 'bill_kind'>) =>
  loose ?? (BILL_KINDS[bill_kind].loose ? amount : 0)

function enter(call: Booker, bill: Bill, party: Party, change: Change) {
  const { amount, money = 0, discount = 0, advance = 0, account_id = 0, collected = 0, note = '', undoes } = change
  if (!amount && !money && !advance) return
  const { records } = call
  const { Ledger, words } = SIDES[party.side]
  const loose = looseIn({ ...change, bill_kind: bill.kind })
  const before = standingOf(records, party)
  const debts = { arrears: before.arrears + amount, advance: before.advance + advance, loose: before.loose + loose }
  if (debts.advance < 0) refuse(`${words.party}的${words.advance}余额不足`)
  if (Math.abs(debts.arrears) > Math.max(MOST_OWED, Math.abs(before.arrears))) refuse(`${words.party}的欠款金额太大`)
  changeDebts(records, party, debts)
  records.add(Ledger, {
    ...stamp(call, { ...bill, party_name: before.name }, undoes),
    party_id: party.id,
    salesman_id: change.salesman_id ?? (money && party.side === 'customer' ? servedBy(records, party.id, call.account.user_id) : 0),
    amount,
    balance: debts.arrears,
    money,
    account_id,
    discount,
    advance,
    loose,
    collected,
    reason: change.reason ?? BILL_KINDS[bill.kind].name,
    note,
  })
  // `unbook` does so itself, once all of it is undone.
  if (!undoes) payFromPot(call, party)
}

/**
 * Books an amount in fen on a customer: above 0 the debt grows, below 0 it shrinks. Store the document with what is open on it
 * first: money that was paid ahead settles it at once.
 */
export const bookArrears = (call: Booker, bill: Bill, customer_id: number, amount: number, remarks: Remarks = {}) =>
  enter(call, bill, customer(customer_id), { amount, ...remarks })

/** The same for what is owed to a supplier. */
export const bookPayable = (call: Booker, bill: Bill, suppliers_id: number, amount: number, remarks: Remarks = {}) =>
  enter(call, bill, supplier(suppliers_id), { amount, ...remarks })

/** The same for either side, with the part of it that stands on no document. */
export const bookDebt = (call: Booker, bill: Bill, party: Party, amount: number, loose: number) =>
  enter(call, bill, party, { amount, loose })

export type Payment = Pick<DebtEntry, 'money' | 'account_id'> & Partial<Pick<DebtEntry, 'discount' | 'advance'>> & Remarks

/**
 * Money from a customer or to a supplier: it moves on the account, and the debt falls by it. Below 0 it is paid back, and the
 * debt rises. The debt also falls by a `discount`, and not by what goes into the `advance`.
 */
export function bookPayment(call: Booker, bill: Bill, party: Party, payment: Payment) {
  const { money, account_id, discount = 0, advance = 0, reason } = payment
  // What a sale, a purchase or a return settles at once was never owed.
  const collected = BILL_KINDS[bill.kind].trade ? 0 : 1
  enter(call, bill, party, { ...payment, amount: advance - money - discount, collected })
  const party_name = standingOf(call.records, party).name
  bookMoney(call, { ...bill, party_name }, account_id, SIDES[party.side].direction * money, { party: party.side, reason })
}

/** Whose debts a document has booked. */
export function partyIn(records: Records, bill: Bill): Party | undefined {
  for (const side of Object.keys(SIDES) as Side[]) {
    const [entry] = entriesOf(records, SIDES[side].Ledger, bill)
    if (entry) return { side, id: entry.party_id }
  }
}

/** What was let off counts anew, or below 0 no longer. `loose` is the part of the debt that stands on no document. */
export function bookDiscount(call: Booker, { sn }: Pick<Bill, 'sn'>, party: Party, discount: number, loose = 0) {
  const reason = discount < 0 ? '收回折扣' : '恢复折扣'
  enter(call, { kind: 'discount', id: 0, sn }, party, { amount: -discount, discount, loose, reason, collected: 1 })
}

/** What was used of an advance whose own payment was taken back since, in fen. */
function usedInVain(records: Records, { side, id }: Party) {
  const entries = records.find(SIDES[side].Ledger, { where: { party_id: id } })
  const undone = new Set(entries.map(({ undoes }) => undoes))
  return sumOf(entries, (entry) => (entry.undoes || undone.has(entry.id) ? entry.advance : 0))
}

export function unbookDebts(call: Booker, bill: Bill, { side, id }: Party, reason: string) {
  for (const entry of entriesOf(call.records, SIDES[side].Ledger, bill)) {
    // What was paid ahead may have been used since: then it is owed again, until that use is taken back too.
    const used =
      entry.advance < 0
        ? Math.max(entry.advance, -usedInVain(call.records, { side, id }))
        : Math.max(0, entry.advance - standingOf(call.records, { side, id }).advance)
    const opposite = { amount: used - entry.amount, money: -entry.money, discount: -entry.discount, advance: used - entry.advance }
    enter(call, bill, { side, id }, { ...entry, ...opposite, loose: used - looseIn(entry), reason, undoes: entry.id })
  }
}
