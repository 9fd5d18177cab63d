// A document that was passed is to be changed, and finance agrees. Whoever works through the queue must not pass it as it was.
import { expect, test } from 'vitest'
import { balancesOf } from '../books/check/check-books'
import { clock } from '../core/clock'
import { buying } from '../purchasing/fixture'
import { PurchaseResets } from '../purchasing/tables'
import { ask, customerid, detail, records, rows, service } from '../sales-orders/fixture'
import { ChangeRequests, LineReturns } from '../sales-orders/tables'
import { asStored } from '../sales-returns/fixture'

/**
 * Hands back the answer whatever its status, for the steps that are expected to be refused.
 */
const send = (path: string, fields: object) => ask<{ id: number; order_sn: string }>(`/api/${path}`, fields)
/**
 * For steps that must succeed: a status below 0 fails the test with the path and the message.
 */
function ok(path: string, fields: object) {
  const { status, msg, data } = send(path, fields)
  expect(status, `${path}: ${msg}`).toBeGreaterThanOrEqual(0)
  return data
}

type Request = [path: string, fields: object]
/**
 * The request that passed the document is kept, so that the test can send the very same one again
 * after the document was given back.
 */
interface Granted {
  queue: string
  pass: Request
  /** saves it anew, where it can be edited */
  save?: Request
}

/**
 * Fields are joined by underscores, with the quantity second and the price of 20 yuan last.
 * Callers append what their own form needs after that.
 */
const goods = (quantity: number) => `${rows[0].gid}_${quantity}_100_${rows[0].goods_attr}___${rows[0].id}_20`
const order = () => ok('order/add', { goods_list: `${goods(5)}_0_0`, customerid, cash_type: 2 }).id

/**
 * Each kind makes a document, passes it, asks for a change and lets finance agree. They are
 * functions, so the documents are made when their test runs and not while the file loads.
 */
const KINDS: Record<string, () => Granted> = {
  'a sales order'() {
    const id = order()
    const pass: Request = ['finance/offline_audit', { id, status: '2' }]
    ok(...pass)
    ok('order/apply_edit', { id, apply_remarke: '少了一瓶' })
    // Finance answers the request under an id of its own, not that of the order, so it is read
    // from ChangeRequests.
    ok('finance/apply_edit', { id: records.first(ChangeRequests)!.id, audit_status: '1' })
    // The new list ends with the id of the order's line, so the edit changes that line from 5 to
    // 4.
    return {
      queue: 'finance/order_audit',
      pass,
      save: ['order/edit', { id, goods_list: `${goods(4)}_0_0_${detail(id).goods_info[0]!.id}` }],
    }
  },
  'a purchase order'() {
    const { line, purchase, suppliers_id } = buying(service)
    const { id } = purchase(line(50)).data
    const pass: Request = ['finance/purchase_audit', { id, status: '1' }]
    ok(...pass)
    ok('supplier_purchase/confirm_refuse', { id, refuse_note: '只到46瓶' })
    ok('finance/purchase_confirm_refuse', { id: records.first(PurchaseResets)!.id, status: '1' })
    // Until the purchase is saved anew its goods cannot arrive either, and the refusal names who
    // has to change it.
    expect(send('supplier_purchase/instorage', { id })).toMatchObject({ status: -1, msg: expect.stringContaining('admin修改') })
    // The new quantity is the 46 that the note spoke of, in place of 50.
    return {
      queue: 'finance/purchase_all_audit',
      pass,
      save: ['supplier_purchase/add_edit', { purchase_id: id, suppliers_id, goods_list: line(46) }],
    }
  },
  'a return bill of a customer'() {
    const terms = { customerid, pay_type: 2, add_time: clock.today() }
    const { id } = ok('beginning/beginning_sale_add', { ...terms, goods_list: `${goods(5)}_` })
    const pass: Request = ['beginning/beginning_sale_audit', { id, status: '1' }]
    ok(...pass)
    ok('beginning/beginning_order_apply', { order_id: id })
    ok('finance/confirm_beginning_apply', { id, audit_status: '1' })
    // The bill is sent again as it is stored: saving it is enough to bring it back into the queue.
    return { queue: 'finance/order_audit', pass, save: ['beginning/beginning_sale_add', asStored(records, id)] }
  },
  'a return bill to a supplier'() {
    const { gid, goods_attr, wid } = rows[0]
    const { suppliers_id } = buying(service)
    const goods_list = `${gid}_${goods_attr}_3_100___${wid}_10`
    const { id } = ok('beginning/beginning_purchase_add', { suppliers_id, goods_list })
    const pass: Request = ['beginning/beginning_purchase_audit', { id, status: '1' }]
    ok(...pass)
    ok('beginning/beginning_purchase_apply', { id, apply_note: '数量不对' })
    ok('finance/purchase_beginning_apply', { id, audit_status: '1' })
    // There is no save here, so the test ends once the second pass has been refused.
    return { queue: 'finance/purchase_all_audit', pass }
  },
  'a return of an order’s line'() {
    const id = order()
    ok('finance/offline_audit', { id, status: '2' })
    ok('order/send_order', { id })
    ok('order/back_order', { back_list: `${detail(id).goods_info[0]!.id}_1_20_5_${rows[0].wid}_1` })
    const asked = { id: records.first(LineReturns)!.id }
    const pass: Request = ['order/confirm_back', { ...asked, status: '1' }]
    ok(...pass)
    ok('order/offline_order_apply', asked)
    // Agreement is sent as 0 here, where the other kinds send 1. The line then shows no return any
    // more, which the next check confirms.
    ok('finance/confirm_back_apply', { ...asked, audit_status: '0' })
    expect(detail(id).goods_info).toMatchObject([{ is_back: null, back_number: 0 }])
    return { queue: 'finance/audit_back_list', pass }
  },
}

test.each(Object.entries(KINDS))('%s that was given back is not passed unchanged', (_, grant) => {
  const { queue, pass, save } = grant()
  const { id } = pass[1] as { id: number }
  // The high limit keeps the document from being missed on a later page, and the id is turned into
  // a number before it is compared.
  const waits = () => (send(queue, { limit: 1000, zt_type: '1' }).data as unknown as { id: number }[]).some((row) => Number(row.id) === id)
  const before = balancesOf(records)
  // The parts run from left to right: the balances are read after the refused pass, so they show
  // that it booked nothing.
  expect([waits(), send(...pass).status, balancesOf(records)]).toEqual([false, -1, before])
  if (!save) return
  ok(...save)
  // Saved anew, the document waits again, and the request that was refused before now goes
  // through.
  expect(waits()).toBe(true)
  ok(...pass)
})
