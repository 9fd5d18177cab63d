/*
 * Compares opening debts and account openings with the ledgers they are booked in. A passed record
 * must sum to its stored amount, a waiting or refused one to 0, so a missing booking shows as well
 * as a double one.
 */
import { DECISION } from '@/contract/books'
import { CONTACT_TYPE } from '@/contract/opening-balances'
import type { AreaCheck } from '../books/check/area-check'
import { CustomerLedger, SupplierLedger } from '../books/tables/debts'
import { MoneyLedger } from '../books/tables/money'
import { AccountOpenings, OpeningDebts } from './tables'

export default (({ records, equal }) => {
  for (const { id, type, status, amount } of records.find(OpeningDebts)) {
    // A passed receivable of 30050 fen needs 30050 in the customer ledger; booked twice, it would
    // show 60100.
    const booked = records.sum(type === CONTACT_TYPE.customer ? CustomerLedger : SupplierLedger, 'amount', {
      bill_kind: 'openingDebt',
      bill_id: id,
    })
    equal(`booked of opening debt ${id}`, booked, status === DECISION.passed ? amount : 0)
  }
  for (const { id, status, amount } of records.find(AccountOpenings)) {
    const booked = records.sum(MoneyLedger, 'amount', { bill_kind: 'accountOpening', bill_id: id })
    equal(`booked of account opening ${id}`, booked, status === DECISION.passed ? amount : 0)
  }
}) satisfies AreaCheck
