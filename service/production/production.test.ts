import { expect, test } from 'vitest'
import { balancesOf, openBooks } from '../books/check/check-books'

test('a production order is found by a word, decided once, and books nothing', () => {
  const { ask, records } = openBooks()
  const waiting = (key = '') => ask('/api/produce/audit_list', { page: 1, limit: 10, key }).data.map(({ id }) => id)
  const { id, order_sn } = ask('/api/produce/audit_list', { page: 1, limit: 10 }).data[0]!
  expect(waiting(order_sn)).toEqual([id])
  const before = balancesOf(records)
  expect(ask('/api/produce/audit', { id, order_status: '1' }).status).toBe(1)
  expect(waiting()).not.toContain(id)
  expect(ask('/api/produce/audit', { id, order_status: '-1' }).status).toBe(-1)
  expect(balancesOf(records)).toEqual(before)
})
