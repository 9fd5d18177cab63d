// How customers and suppliers stand, as people read it: money counts only together with its order. What was paid on one that waits for
// finance after a change is no balance of theirs, since its goods are about to leave. The books themselves go on with `standingOf`.
import type { Side } from '@/contract/books'
import { sumOf } from '@/contract/money'
import type { Slice } from '../core/paging'
import type { Records, Where } from '../core/store'
import { settledKinds } from './settlement'
import { type Party, standingOf } from './sides'
import { type Customer, Customers } from './tables/parties'

/** Fen that lie on orders under review, by party. */
const onOrders = (records: Records, side: Side) => new Map(settledKinds(side).flatMap((kind) => kind.kept(records)))

/** Fen that each of them owes, below 0 what they have paid too much. Whoever asks has read the stored `arrears` already. */
export function debtsOf(records: Records, side: Side) {
  const kept = onOrders(records, side)
  return (id: number, arrears: number) => arrears + (kept.get(id) ?? 0)
}

/** The same of one of them. */
export const debtOf = (records: Records, party: Party) => debtsOf(records, party.side)(party.id, standingOf(records, party).arrears)

const OWING = { arrears: { above: 0 } } as const

/** Customers with money on orders under review, each with its whole debt. */
function correctedIn(records: Records, where: Where<typeof Customers>) {
  const kept = onOrders(records, 'customer')
  return records
    .find(Customers, { where: { ...where, customer_id: [...kept.keys()] } })
    .map((each) => ({ ...each, stored: each.arrears, arrears: each.arrears + kept.get(each.customer_id)! }))
}

/** What customers owe together, in fen. */
export const owedByCustomers = (records: Records, where: Where<typeof Customers> = {}) =>
  records.sum(Customers, 'arrears', { ...where, ...OWING }) +
  sumOf(correctedIn(records, where), ({ arrears, stored }) => Math.max(0, arrears) - Math.max(0, stored))

/** The customers who owe, the highest debts first. */
export function debtors(records: Records, { offset, limit }: Slice): Customer[] {
  const corrected = correctedIn(records, {})
  const known = new Set(corrected.map(({ customer_id }) => customer_id))
  const order = ['-arrears', '-customer_id'] as const
  const others = records.find(Customers, { where: OWING, order, limit: offset + limit + known.size })
  return [...corrected.filter(({ arrears }) => arrears > 0), ...others.filter(({ customer_id }) => !known.has(customer_id))]
    .sort((one, other) => other.arrears - one.arrears || other.customer_id - one.customer_id)
    .slice(offset, offset + limit)
}
