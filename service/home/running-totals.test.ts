/*
 * Guards the kept sums against the ways they could go stale: a rolled back booking, two companies
 * in one store, more new entries than are added singly, and documents dated ahead or back. Each
 * test starts a new Service, and as sums are kept per store, none sees those of another.
 */
import { expect, test } from 'vitest'
import '../areas'
import { type TradeLine, TradeLines } from '../books/tables/trade'
import { clock } from '../core/clock'
import { type Call, days } from '../core/endpoints'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { Service } from '../core/service'
import { tradeBy, upToToday } from '../reports/sales'
import { runningTotals } from './running-totals'

function keeping() {
  const service = new Service()
  const sell = (records: Records, amount: number, date = '2026-03-01') =>
    records.add(TradeLines, { kind: 'offline', is_return: 0, party_id: 1, amount, date } as TradeLine)
  const grouping = { where: { date: days('2026-03-01', '2026-03-31') }, sums: { amount: 'amount' } } as const
  // The grouping is the same at each call, so later calls go on from the kept sum instead of
  // starting anew.
  const sold = (records: Records) => runningTotals({ records, service })(TradeLines, grouping)[0]!.amount
  return { service, sell, sold, ours: service.store.company(1), theirs: service.store.company(2) }
}

test.each(['summed', 'not summed'])('a booking that is %s and then refused leaves nothing in the sum', (meanwhile) => {
  const { service, sell, sold, ours } = keeping()
  sell(ours, 100)
  expect(sold(ours)).toBe(100)
  function refused() {
    sell(ours, 7000)
    // Summing inside the transaction puts the 7000 into the kept total. Unless the rollback
    // dropped it, the next entry, under the same id, would look already counted and the sum would
    // stay 7100.
    if (meanwhile === 'summed') expect(sold(ours)).toBe(7100)
    refuse('库存不足')
  }
  expect(() => service.store.transaction(refused)).toThrow('库存不足')
  // This one gets the id of the refused one.
  sell(ours, 20)
  expect(sold(ours)).toBe(120)
})

test('companies that book by turns each keep their own sum, also after more entries than are added one by one', () => {
  const { service, sell, sold, ours, theirs } = keeping()
  expect([sold(ours), sold(theirs)]).toEqual([0, 0])
  for (const records of [ours, theirs, theirs, ours, theirs]) sell(records, 1)
  expect([sold(ours), sold(theirs)]).toEqual([2, 3])
  // 2001 is one more than MOST_ADDED, so this sum is built afresh: 3 + 2001 = 2004.
  service.store.transaction(() => Array.from({ length: 2001 }, () => sell(theirs, 1)))
  sell(ours, 1)
  expect([sold(ours), sold(theirs)]).toEqual([3, 2004])
})

test('a document that is dated ahead counts from its day on, and one dated back at once', () => {
  const { service, sell, ours } = keeping()
  // 04:00 UTC is noon in China, so the day is the same in both zones. The range is made inside
  // clock.at, because it must end on the day that is set there.
  const on = (day: string) =>
    clock.at(
      Date.parse(`${day}T04:00:00Z`),
      () => tradeBy({ records: ours, service } as Call, 'party_id', ['offline'], upToToday())[0]!.amount,
    )
  sell(ours, 100, '2026-12-31 09:00:00')
  sell(ours, 20, '2027-01-01')
  expect([on('2026-12-31'), on('2027-01-01')]).toEqual([100, 120])
  // Booked last but dated months earlier, it counts at once: 120 + 3.
  sell(ours, 3, '2026-06-01')
  expect(on('2027-01-01')).toBe(123)
})
