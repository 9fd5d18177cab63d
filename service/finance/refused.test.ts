// Whatever finance refuses stays where whoever wrote it looks, with the reason, and can be saved anew from there.
import { expect, test } from 'vitest'
import { Contracts } from '../contracts/tables'
import { ShippingPoints } from '../delivery/tables'
import { ask, customerid, detail, records, rows } from '../sales-orders/fixture'
import { ChangeRequests, LineReturns } from '../sales-orders/tables'

const REASON = '价格不对'
/**
 * Sends the request and fails the test on a negative status, naming the path and the server's
 * message. Zero and above count as success, and the reply's data is handed back.
 */
function ok(path: string, fields: object) {
  const { status, msg, data } = ask<{ id: number }>(`/api/${path}`, fields)
  expect(status, `${path}: ${msg}`).toBeGreaterThanOrEqual(0)
  return data
}
const listed = (path: string, fields: object) => ask<Record<string, unknown>[]>(`/api/${path}`, { page: 1, ...fields }).data

/**
 * A goods line as the forms send it, its fields joined by underscores. Callers extend it: an order
 * adds `_0`, a changed order adds `_0_` and the id of the line it already has, and a repair sends
 * it as it stands.
 */
const part = () => `${rows[0].gid}_5_100_${rows[0].goods_attr}___${rows[0].id}_20_0`
/**
 * Runs on through the whole file, so orders made in different tests differ in `project` too.
 */
let written = 0
/** Sent twice, the same would be one order. */
const order = () => ok('order/add', { goods_list: `${part()}_0`, customerid, cash_type: 2, project: String(++written) }).id

test('orders that were refused or given back stand above those that wait, and go to finance once they are saved', () => {
  const [refused, changed] = [order(), order()]
  ok('finance/offline_audit', { id: refused, status: '-1', note: REASON })
  // Status 2 passes the order, and its note is kept apart from the answer to a later wish for a
  // change.
  ok('finance/offline_audit', { id: changed, status: '2', note: '收到定金再发货' })
  // The writer asks for a change and finance answers it. The request is looked up without naming
  // its order, so `first` has to give the one just written; on the second call an answered one
  // stands beside it.
  const wish = (audit_status: string) => {
    ok('order/apply_edit', { id: changed, apply_remarke: '少了一瓶' })
    ok('finance/apply_edit', { id: records.first(ChangeRequests)!.id, audit_status, audit_remarke: REASON })
  }
  wish('-1')
  expect(detail(changed)).toMatchObject({ refused_change: `已拒绝：${REASON}`, audit_note: '收到定金再发货' })
  wish('1')
  order()
  // The third order was written last and has no note, yet it must come below the two that need
  // their writer's attention.
  const mine = () => listed('order/get_list', { order_status: '1', customerid }).map(({ id, audit_note }) => [id, audit_note])
  expect(mine().slice(0, 2)).toEqual([
    [refused, REASON],
    [changed, '收到定金再发货'],
  ])
  // Naming the existing line makes this a change of that line. The save puts the order back to
  // status 1 and clears the reason.
  ok('order/edit', { id: refused, goods_list: `${part()}_0_${detail(refused).goods_info[0]!.id}` })
  expect(detail(refused)).toMatchObject({ order_status_id: 1, audit_note: '' })
})

test('an order says that the money which somebody collected on it came to nothing, until the form is sent again', () => {
  const [id, left] = [order(), order()]
  for (const each of [id, left]) ok('finance/offline_audit', { id: each, status: '2' })
  const form = { customer_id: customerid, pay_list: `${id}_100`, pay_type: 'cash', total_pay_price: 100 }
  // The 100 is split into 60 and 40, so that both orders hang on one receipt.
  const receipt = ok('order/add_edit_cash_form', { ...form, pay_list: `${id}_60,${left}_40` }).id
  const decide = (status: string) => ok('order/cash_form_audit', { id: receipt, status, note: status === '1' ? '' : '钱没到账' })
  decide('-1')
  const text = 'admin的收款单 ¥100.00 已拒绝：钱没到账'
  expect([detail(id).undone_form, listed('order/get_pay_list', { customer_id: customerid })[0]!.undone_form]).toEqual([
    { id: receipt, text },
    { id: receipt, text },
  ])
  // The same receipt is sent again with the whole 100 on the first order, which replaces the
  // split.
  ok('order/add_edit_cash_form', { ...form, id: receipt })
  expect(detail(id)).toMatchObject({ two_pay: 1, undone_form: undefined })
  // Nobody paid the order that is no longer on it.
  expect(detail(left)).toMatchObject({ two_pay: 0, undone_form: undefined })
  decide('1')
  // Only a receipt that was passed is rolled back here. The order then reports it with another
  // ending and without a reason.
  ok('order/rollback_cash_form', { id: receipt })
  expect(detail(id).undone_form!.text).toBe('admin的收款单 ¥100.00 已冲红')
})

test('repair orders and contracts that were refused stand above those that wait; a refused return shows among the returns', () => {
  const { shipping_id } = records.first(ShippingPoints, {})!
  const repair = { goods_list: part(), customerid, shipping_id, cash_type: 2 }
  const { id } = ok('after_sale/repair_insert_edit', repair)
  ok('finance/offline_repair_audit', { id, status: '-1', note: REASON })
  expect(listed('after_sale/offline_repair_list', { order_status: '-1,1' })[0]).toMatchObject({ id, audit_note: REASON })
  // Saving under the same id sends the refused repair in again, after which finance can pass it.
  ok('after_sale/repair_insert_edit', { ...repair, id })
  ok('finance/offline_repair_audit', { id, status: '2' })

  const contract = records.first(Contracts, { status: -2 })!.id
  ok('finance/contract_audit', { id: contract, status: '-1', note: REASON })
  const above = listed('Finance/contract_list', { status: '-1,1,-2' })
  expect(above.find((row) => row.id === contract)).toMatchObject({ status: -1, audit_note: REASON })
  // Becomes a row of true and false, true for refused. Sorting true first must change nothing:
  // true, true, false holds, while true, false, true would fail.
  const plans = above.map(({ status }) => status === -1)
  expect(plans).toEqual([...plans].sort((one, other) => Number(other) - Number(one)))

  // A return needs goods that have left, so the order is passed and sent before one of its lines
  // comes back.
  const sold = order()
  ok('finance/offline_audit', { id: sold, status: '2' })
  ok('order/send_order', { id: sold })
  ok('order/back_order', { back_list: `${detail(sold).goods_info[0]!.id}_1_20_5_${rows[0].wid}_1` })
  ok('order/confirm_back', { id: records.first(LineReturns)!.id, status: '-1', note: REASON })
  // The limit is large so that the last row is the end of the list and not of a short page.
  expect(listed('order/offline_order_sn_list', { limit: 1000 }).at(-1)).toMatchObject({ order_id: sold, is_back: -1, answer: REASON })
})
