// @vitest-environment node
import { expect, test } from 'vitest'
import { openBooks } from '../books/check/check-books'
import { StockRows } from '../books/tables/stock'
import { furnishCompanies } from '../core/furnishing'
import { type Right, Roles } from '../core/rights'
import type { Service } from '../core/service'
import { Companies } from '../core/session'
import { buying } from '../purchasing/fixture'
import { owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'
import { Counts } from '../warehouses/documents/tables'

/** Starts the service on data of the version before. */
function renew({ store }: Service) {
  // Lowering carried_over makes furnishCompanies carry the data over once more. A plain second
  // call to furnishCompanies, as in the first test, leaves it alone.
  store.company(0).change(Companies, 1, { carried_over: 3 })
  furnishCompanies(store)
}

// Ticking sales.read before delivery.write must not matter: the renewed role holds
// delivery.deliver and sales.read. The later furnishing runs without lowering carried_over, so the
// rights an owner gives back by hand survive it.
test('drivers of older companies get the rights of their job, in whichever order the former ones were ticked; given back, those stay', () => {
  const service = sampleService()
  const { records } = owner(service)
  const actions: Right[] = ['sales.read', 'delivery.write']
  const { role_id } = records.add(Roles, { role_name: '司机', actions })
  renew(service)
  expect(records.get(Roles, role_id)!.actions).toEqual(['delivery.deliver', 'sales.read'])
  records.change(Roles, role_id, { actions })
  furnishCompanies(service.store)
  expect(records.get(Roles, role_id)!.actions).toEqual(actions)
})

test('a count of a batch that waits since the version before finds nothing that only lacked its number', () => {
  const { service, records, ask } = openBooks()
  const { buy, stock_id } = buying(service)
  const count = (line: string) => ask('/api/warehouse/add_stock', { goods_list: `${stock_id}_${line}` })
  const pass = () => ask('/api/warehouse/examine_stock', { order_sn: records.first(Counts)!.order_sn, audit_status: '1' })
  buy()
  count('23')
  pass()
  count('24___P1____20')
  // Without the unbatched mark, the waiting count looks like one written before that field was
  // kept. The renewal has to come before the count is passed.
  records.change(Counts, records.first(Counts)!.id, { unbatched: undefined })
  renew(service)
  pass()
  // The 23 counted first gain just one: the batch's 24 is the whole stock, not an addition to it.
  expect(records.need(StockRows, stock_id).goods_number).toBe(24)
})
