/*
 * Drives the dealer and distribution endpoints by path and compares their answers. Each test opens
 * its own books, so the ids and balances of one do not reach another; they share just the pattern
 * for a refusal. The usual course is one request that succeeds, followed by variants of it with
 * one field spoilt, and then a look at what is stored.
 */
import { expect, test } from 'vitest'
import { balancesOf, openBooks } from '../books/check/check-books'
import { colleague } from '../testing/people'

/**
 * A refusal is status -1 with at least one character of message. The wording itself is left open.
 */
const refused = { status: -1, msg: expect.stringMatching(/./) }

test('a group counts its dealers and goes only when they have moved', () => {
  const { ask } = openBooks()
  const { cat_id } = ask('/api/dealer/add_edit_cat', { cat_name: '华南', sort: '1' }).data
  const { dealer_id } = ask('/api/dealer/add_edit', { suppliers_name: '甲经销', cat_id }).data
  const groups = () => ask('/api/dealer/cat_list').data
  // The sort went in as the text '1' and comes back as a number under Sort.
  expect(groups().find((each) => each.cat_id === cat_id)).toMatchObject({ number: 1, Sort: 1 })
  expect(ask('/api/dealer/remove_cat', { cat_id })).toMatchObject(refused)

  const other = groups().find((each) => each.cat_id !== cat_id)!
  // One unknown id refuses the whole move. The handler changes dealers one at a time, so the next
  // check makes sure that the dealer listed before 99999 is still in the old group.
  expect(ask('/api/dealer/move', { dealer_id: `${dealer_id},99999`, cat_id: other.cat_id })).toMatchObject(refused)
  expect(ask('/api/dealer/cat_list_dealer', { cat_id, page: '1' }).data).toMatchObject([{ suppliers_id: dealer_id }])
  ask('/api/dealer/move', { dealer_id: String(dealer_id), cat_id: other.cat_id })
  expect(ask('/api/dealer/remove_cat', { cat_id }).status).toBe(1)

  // An empty name, the group that was removed just above, and an area whose chain of regions does
  // not hold.
  for (const wrong of [{ suppliers_name: '' }, { cat_id }, { area: '2,440305' }])
    expect(ask('/api/dealer/add_edit', { suppliers_name: '乙经销', ...wrong })).toMatchObject(refused)
})

test('a payment is an expense, booked once, and its discount is only logged', () => {
  const { ask, records, service } = openBooks()
  const { dealer_id } = ask('/api/dealer/add_edit', { suppliers_name: '甲经销' }).data
  const expenses = () => Number(ask('/api/supplier/get_info').data.y_expenses_money)
  const before = expenses()
  const payment = { dealer_id, pay_name: '现金', price: '100', discount_price: '5' }
  const cashier = colleague(service, 'finance.write')
  cashier.ask('/api/dealer/pay', payment)
  // The same payment sent twice counts once: the log below has one row, and expenses rise by 100,
  // not 200.
  cashier.ask('/api/dealer/pay', payment)
  expect(cashier.ask('/api/dealer/log_list', { dealer_id, page: '1' }).data).toMatchObject([
    { account_name: '现金', tatol_price: '105.00' },
  ])
  expect(expenses() - before).toBeCloseTo(100)

  // Taken after the good payment, so that the last line can show that no refused one moved money.
  const balances = balancesOf(records)
  for (const wrong of [{ price: '-1' }, { price: '' }, { price: 'x' }, { discount_price: '-1' }, { pay_name: '' }, { dealer_id: 99999 }])
    expect(ask('/api/dealer/pay', { ...payment, ...wrong })).toMatchObject(refused)
  expect(colleague(service, 'dealers.write').ask('/api/dealer/pay', payment)).toMatchObject(refused)
  expect(balancesOf(records)).toEqual(balances)
})

test('a company has one split, which adds up to 100', () => {
  const { ask } = openBooks()
  const { id } = ask('/api/supplier/distributes_config').data
  const split = { id, one_level: '70', two_level: '30', is_open: 1 }
  expect(ask('/api/supplier/distributes_set', split).status).toBe(0)
  // In turn: 60 + 30 is only 90; without an id this would be a second split; 110 - 10 does make
  // 100, but the first share is out of range.
  for (const wrong of [{ one_level: '60' }, { id: '' }, { one_level: '110', two_level: '-10' }])
    expect(ask('/api/supplier/distributes_set', { ...split, ...wrong })).toMatchObject(refused)
  expect(ask('/api/supplier/distributes_config').data).toEqual({ id, one_level: 70, two_level: 30, is_open: 1 })
})

test('distribution goods need a commission that can be paid', () => {
  const { ask } = openBooks()
  const found = ask('/api/supplier/search_dis_goods', { page: 1, goods_name: '长粒香', goods_attr: '25kg' }).data
  expect(found).toHaveLength(1)
  // A commission of exactly 100 is still allowed under rule 2, and the unit 0 must give way to the
  // one in the catalogue.
  const offer = { ...found[0], unit: 0, goods_number: '12.7', commission: '100', dis_type: 2 }
  // Rule 1 is refused because the offer names neither back_type nor commission_type.
  for (const wrong of [
    { commission: '100.5' },
    { dis_type: 1 },
    { goods_number: '0' },
    { start_time: '2027-01-02', end_time: '2027-01-01' },
  ])
    expect(ask('/api/supplier/distributes_goods_set', { ...offer, ...wrong })).toMatchObject(refused)
  expect(ask('/api/supplier/distributes_goods_set', offer).status).toBe(0)
  expect(ask('/api/supplier/distributes_goods_list', { page: 1 }).data[0]).toMatchObject({ unit: '袋', goods_number: 12.7, back_type: '' })
})
