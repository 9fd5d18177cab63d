// @vitest-environment node
// A month of trade at the end of which everything comes back. Whatever happened on the way, nobody has then gained or lost a fen:
// no rule of returns, payments and costs that is wrong can satisfy this. `SEEDS=30` tries more such months.
import { expect, test } from 'vitest'
import { CHANGE_WISH, isGivenBack } from '@/contract/books'
import { FORM_STATE, SETTLED_TYPE } from '@/contract/finance'
import { addNumbers, sumOf, yuan } from '@/contract/money'
import { AFTER_SALE, awaitsDecision } from '@/contract/online-orders'
import { CONTACT_TYPE } from '@/contract/opening-balances'
import { isShipped, ORDER_STATE, REFUND, soldPrice } from '@/contract/sales-orders'
import { openDocuments } from '@/service/books/settlement'
import { type Party, SIDES, standingOf } from '@/service/books/sides'
import { soldTo } from '@/service/books/sold-lines'
import { Settlements } from '@/service/books/tables/settlement'
import { StockRows } from '@/service/books/tables/stock'
import { TradeLines } from '@/service/books/tables/trade'
import { clock } from '@/service/core/clock'
import { Refusal } from '@/service/core/fields'
import { askRefund } from '@/service/online-orders/outside'
import { awaitsNewGoods } from '@/service/online-orders/road'
import { AfterSales, OnlineOrders } from '@/service/online-orders/tables'
import { OpeningDebts } from '@/service/opening-balances/tables'
import { PurchaseLineReturns, PurchaseReturnBills } from '@/service/purchase-returns/tables'
import { returnable } from '@/service/purchasing/lines'
import { PurchaseLines, PurchaseOrders, PurchaseResets } from '@/service/purchasing/tables'
import { RepairOrders } from '@/service/repairs/tables'
import { ChangeRequests, LineReturns, SalesLines, SalesOrders } from '@/service/sales-orders/tables'
import { unsold } from '@/service/sales-returns/lines'
import { BillLines, ReturnBills } from '@/service/sales-returns/tables'
import { StockLines } from '@/service/warehouses/documents/tables'
import { faultsInBooks } from '../../books/check/check-books'
import { buying } from './buying'
import { type Firm, openFirm, type Steps } from './firm'
import { keeping } from './keeping'
import { paying } from './paying'
import { selling } from './selling'

const SEEDS = Array.from({ length: Number(process.env.SEEDS) || 3 }, (_, at) => at + 1 + (Number(process.env.FROM) || 0))
const STEPS = 400
/** The year ends on the way. */
const [START, PACE] = [new Date(2026, 11, 20).getTime(), 90 * 60_000]

/** What is left of each sold and each bought line, as it would go back for just what it cost. */
function goodsThatAreOut({ records }: Firm) {
  const sold = records
    .find(SalesLines, { order: ['id'] })
    .map((line) => ({ ...line, left: addNumbers(line.quantity, -line.returned, -line.returning) }))
    .filter(({ left, order_id }) => left > 0 && isShipped(records.need(SalesOrders, order_id).order_status))
  const bought = records
    .find(PurchaseLines, { order: ['id'] })
    .map((line) => ({ ...line, left: returnable(line) }))
    .filter(({ left }) => left > 0)
  return { sold, bought }
}

/** What customers got by the web shop and by repairs: bills take it back without naming it. */
const goodsFromElsewhere = ({ records, customers, rows }: Firm) =>
  customers.flatMap((customer_id) =>
    [...new Set(rows.map(({ goods_attr }) => goods_attr))]
      .flatMap((goods_attr) => soldTo(records, customer_id, goods_attr))
      .filter(({ order, left }) => left > 0 && order.type !== SETTLED_TYPE.order)
      .map((sold) => ({ ...sold, customer_id, row: rows.find(({ goods_attr }) => goods_attr === sold.booked.goods_attr)! })),
  )

/** Such a bill over so many of a line, at the price that was paid. */
function unnamedBill(
  { customer_id, row, amount, quantity }: ReturnType<typeof goodsFromElsewhere>[number],
  back: number,
  pay_type: string,
) {
  const price = yuan(Math.round(amount / quantity))
  const goods_list = [row.gid, back, 100, row.goods_attr, 'x', '', row.id, price, ''].join('_')
  return { customerid: customer_id, goods_list, pay_type, back_type: '1', pay_name: '现金' }
}

/** Returns at the price that was paid: by the line of an order, or on a bill that names the line or nothing. */
function returning(firm: Firm): Steps {
  const { records, pick } = firm
  const some = (left: number) => pick(left, left, addNumbers(left / 2), addNumbers(left / 3))
  const refund = () => pick(REFUND.paidBack, REFUND.setOff)
  return {
    'order/back_order'() {
      const line = pick(...goodsThatAreOut(firm).sold)
      if (!line) return { back_list: '' }
      const price = yuan(soldPrice({ shop_price: line.price, zekou: line.rate }))
      return { back_list: [line.id, some(line.left), price, refund(), line.wid, '1', '现金'].join('_') }
    },
    'beginning/beginning_sale_add'() {
      const other = pick(...goodsFromElsewhere(firm))
      if (other && pick(true, false)) return unnamedBill(other, some(other.left), pick('1', '2'))
      const line = pick(...goodsThatAreOut(firm).sold)
      if (!line) return {}
      const { goods_id, rate, goods_attr, stock_id, price } = line
      return {
        customerid: records.need(SalesOrders, line.order_id).customer_id,
        goods_list: [goods_id, some(line.left), rate, goods_attr, 'x', '', stock_id, price, '', '', 1, pick<unknown>(line.id, '')].join(
          '_',
        ),
        pay_type: pick('1', '2'),
        back_type: '1',
        pay_name: '现金',
      }
    },
    'supplier_purchase/back'() {
      const line = pick(...goodsThatAreOut(firm).bought)
      return { id: line?.order_id, back_list: line && [line.id, some(line.left), refund(), '1', '现金'].join('_') }
    },
    'beginning/beginning_purchase_add'() {
      const line = pick(...goodsThatAreOut(firm).bought)
      if (!line) return {}
      const { goods_id, goods_attr, rate, price, id, order_id, suppliers_id } = line
      return {
        suppliers_id,
        goods_list: [goods_id, goods_attr, some(line.left), rate, '', '', '', price, id].join('_'),
        tax_rate: records.need(PurchaseOrders, order_id).tax_rate,
        suppliers_pay_id: pick('1', '4'),
        back_type: '1',
        pay_name: '现金',
      }
    },
  }
}

test.each(SEEDS)('when everything has come back, nobody has gained or lost a fen (seed %i)', (seed) => {
  const firm = clock.at(START, () => openFirm(seed))
  const { records, pick, rows, customers, suppliers } = firm
  const story: string[] = []
  const told = (what: string) => [...story, what].join('\n')
  function ask(path: string, fields: object) {
    const reply = firm.service.handle(`/api/${path}`, { app_token: firm.app_token, ...fields })
    if (reply.status >= 0) story.push(`${path} ${JSON.stringify(fields)}`)
    return reply.status >= 0 ? '' : reply.msg
  }
  function isAccepted(step: () => unknown) {
    try {
      step()
      return true
    } catch (error) {
      if (error instanceof Refusal) return false
      throw error
    }
  }
  function must(path: string, fields: object) {
    expect(ask(path, fields), told(`${path} ${JSON.stringify(fields)}`)).toBe('')
  }

  // There is plenty of everything, so that neither goods nor petty cash ever lack.
  clock.at(START, () => {
    must('finance/petty_cash_add', { price: 1_000_000 })
    must('warehouse/direct_add', {
      goods_list: rows.map((row) => [row.wid, row.gid, row.goods_attr, 1000, '', '', '', '个', 10, ''].join('_')).join(),
    })
    for (const { id } of records.find(StockLines)) must('warehouse/direct_audit', { id, audit_status: '1' })
  })
  /** Goods may come back to another warehouse than their own. What is not worth an entry stays a cost. */
  const shelf = () =>
    records.totals(StockRows, { by: ['gid'], sums: { quantity: 'goods_number', value: 'value' } }).map(({ gid, quantity, value }) => {
      const cost = sumOf(records.find(TradeLines, { where: { goods_id: gid } }), (line) => line.cost)
      return { gid, quantity, value: value + cost, cost: Math.abs(cost) < value / 1000 ? 0 : cost }
    })
  const before = shelf()

  const { 'order/add': sell, 'order/edit': change, 'after_sale/repair_insert_edit': repair, ...sales } = selling(firm)
  const { 'supplier_purchase/add_edit': buy, ...purchases } = buying(firm)
  const payments = paying(firm)
  const transfers = keeping(firm)
  const taken = (steps: Steps, ...names: string[]) => Object.fromEntries(names.map((name) => [name, steps[name]!]))
  /** Many pieces at a hundred times their price. */
  function mistyped() {
    const { gid, goods_attr, wid } = pick(...rows)
    return { goods_list: [gid, goods_attr, 40, 100, '', '', wid, '', 1000, 0, '个', 1, '', ''].join('_') }
  }
  // Freight and fees stay with whoever did the work, so there are none.
  const steps: Steps = {
    'order/add': () => ({ ...sell!(), shipping_fee: 0 }),
    'order/edit': () => ({ ...change!(), shipping_fee: 0 }),
    'after_sale/repair_insert_edit': () => ({ ...repair!(), shipping_fee: 0, repair_cost: 0 }),
    'supplier_purchase/add_edit'() {
      const order = { goods_list: '', ...buy!(), ...pick<object>({}, {}, mistyped()), shipping_fee: 0 }
      // Of a hundred million for a bottle, what is not worth an entry would be more than all others cost.
      return order.goods_list.includes('_99999999_') ? { ...order, ...mistyped() } : order
    },
    ...taken(sales, 'finance/offline_repair_audit', 'after_sale/offline_repair_send'),
    ...taken(sales, 'a member orders', 'order/to_shipping', 'a member asks for a refund', 'supplier/audit_refund'),
    ...taken(sales, 'a member sends goods back', 'after_sale/agree_refuse', 'supplier/shipping_order'),
    ...taken(sales, 'finance/offline_audit', 'order/send_order', 'order/apply_edit', 'finance/apply_edit', 'order/confirm_back'),
    ...taken(sales, 'order/offline_order_apply', 'finance/confirm_back_apply'),
    // A reviewer passes no goods that were never sold, or have come back by another way.
    'beginning/beginning_sale_audit'() {
      const sent = sales['beginning/beginning_sale_audit']!() as { id: number }
      return records.find(BillLines, { where: { bill_id: sent.id ?? 0 } }).some(unsold) ? { ...sent, status: '-1' } : sent
    },
    ...taken(sales, 'beginning/beginning_order_apply', 'finance/confirm_beginning_apply', 'order/del'),
    ...taken(purchases, 'finance/purchase_audit', 'supplier_purchase/instorage', 'finance/instorage_audit', 'finance/purchase_back_audit'),
    ...taken(purchases, 'supplier_purchase/confirm_refuse', 'finance/purchase_confirm_refuse', 'supplier_purchase/beginning_send_order'),
    ...taken(purchases, 'beginning/beginning_purchase_audit', 'beginning/beginning_purchase_apply', 'finance/purchase_beginning_apply'),
    ...taken(payments, 'order/add_edit_cash_form', 'order/cash_form_audit', 'order/rollback_cash_form', 'custom/pay', 'suppliers/pay'),
    ...taken(payments, 'supplier_purchase/batch_confirm_pay', 'finance/pay_form_audit', 'finance/rollback_pay_form'),
    ...taken(payments, 'supplier_purchase/confirm_pay'),
    ...taken(transfers, 'warehouse/allot_add', 'warehouse/allot_audit', 'warehouse/allot_rollback'),
    'warehouse/turn': () => ({ ...transfers['warehouse/turn']!(), to_number: pick(3, 30, 300) }),
    ...returning(firm),
  }
  const names = Object.keys(steps).flatMap((name) => Array<string>(pick(1, 1, 2, 5)).fill(name))
  for (let step = 1; step <= STEPS; step++)
    clock.at(START + step * PACE, () => {
      const name = pick(...names)
      if (name.includes('/')) ask(name, steps[name]!() as object)
      else if (isAccepted(() => firm.service.store.transaction(steps[name]!))) story.push(name)
    })

  clock.at(START + (STEPS + 1) * PACE, () => {
    // What waits is decided: forms and wishes are refused, goods on their way arrive.
    for (const [side, path] of [
      ['customer', 'order/cash_form_audit'],
      ['supplier', 'finance/pay_form_audit'],
    ] as const)
      for (const { id } of records.find(SIDES[side].Forms, { where: { status: FORM_STATE.waits } })) must(path, { id, status: '-1' })
    for (const { id } of records.find(ChangeRequests).filter(({ status }) => !status))
      must('finance/apply_edit', { id, audit_status: '-1' })
    for (const { id } of records.find(PurchaseResets).filter(({ status }) => !status))
      must('finance/purchase_confirm_refuse', { id, status: '-1' })
    for (const { id } of records.find(LineReturns).filter(({ apply_edit }) => apply_edit === CHANGE_WISH.waits))
      must('finance/confirm_back_apply', { id, audit_status: '-3' })
    for (const { id } of records.find(PurchaseReturnBills).filter(({ apply_edit }) => apply_edit === CHANGE_WISH.waits))
      must('finance/purchase_beginning_apply', { id, audit_status: '-1' })
    for (const { id } of records.find(ReturnBills).filter(({ status }) => status === -1))
      must('finance/confirm_beginning_apply', { id, audit_status: '2' })
    const decideReturns = (yes: string) => {
      for (const { id } of records.find(LineReturns).filter(({ status }) => !status)) must('order/confirm_back', { id, status: yes })
      for (const { id } of records.find(PurchaseLineReturns).filter(({ status }) => !status))
        must('finance/purchase_back_audit', { id, status: yes })
      for (const { id } of records.find(ReturnBills).filter(({ status }) => status === 1))
        must('beginning/beginning_sale_audit', { id, status: yes })
      for (const { id } of records.find(PurchaseReturnBills).filter(({ status }) => !status))
        must('beginning/beginning_purchase_audit', { id, status: yes })
      for (const { id } of records.find(PurchaseReturnBills).filter(({ status }) => status === 1))
        must('supplier_purchase/beginning_send_order', { id, shipping_id: firm.shipping_id, invoice_no: 'SF1' })
    }
    decideReturns('-1')
    for (const { order_id } of records.find(OnlineOrders).filter(({ refund_id }) => refund_id))
      must('supplier/audit_refund', { order_id, audit_status: '-1' })
    for (const { id, status_back } of records.find(AfterSales))
      if (awaitsDecision(status_back)) must('after_sale/agree_refuse', { back_id: id, status_back: AFTER_SALE.refused })
    for (const { id, order_status } of records.find(RepairOrders)) {
      if (order_status === ORDER_STATE.waits) must('finance/offline_repair_audit', { id, status: '-1' })
      if (order_status === ORDER_STATE.passed) must('after_sale/offline_repair_send', { id, shipping_id: firm.shipping_id })
    }
    for (const { id, order_status } of records.find(SalesOrders)) {
      if (order_status === ORDER_STATE.waits) must('finance/offline_audit', { id, status: '-1' })
      if (order_status === ORDER_STATE.passed) must('order/send_order', { id })
    }
    for (const order of records.find(PurchaseOrders)) {
      const { id, status } = order
      if (isGivenBack(order)) must('supplier_purchase/del', { id })
      else if (status === 3) must('supplier_purchase/instorage', { id })
      if (status === 1) must('finance/purchase_audit', { id, status: '-1' })
    }

    // Now all that is out comes back: first what was sold and bought by orders.
    const { sold, bought } = goodsThatAreOut(firm)
    for (const line of sold) must('order/back_order', { back_list: `${line.id}_${line.left}` })
    for (const line of bought)
      must('supplier_purchase/back', { id: line.order_id, back_list: `${line.id}_${line.left}_${REFUND.setOff}__` })
    decideReturns('1')
    // Refunds end some web orders, and give back the freight of all others.
    const refundSome = (...chosen: boolean[]) => {
      for (const { order_id } of records.find(OnlineOrders).filter(({ refunded }) => !refunded))
        if (pick(...chosen) && isAccepted(() => askRefund(firm, order_id, '不要了')))
          must('supplier/audit_refund', { order_id, audit_status: '1' })
    }
    refundSome(true, false)
    for (const request of records.find(AfterSales).filter(awaitsNewGoods))
      if (!records.need(OnlineOrders, request.order_id).refunded)
        must('supplier/shipping_order', { order_id: request.id, shipping_id: firm.shipping_id, invoice_no: 'SF1' })
    for (let [line] = goodsFromElsewhere(firm); line; [line] = goodsFromElsewhere(firm)) {
      must('beginning/beginning_sale_add', unnamedBill(line, line.left, pick('1', '2')))
      decideReturns('1')
    }
    refundSome(true)

    expect(faultsInBooks(firm.service), told('in the end')).toEqual([])
    expect(shelf(), told('what lies on the shelf')).toEqual(before)
    // A price is corrected where it is wrong by more than a hundredth.
    for (const { id, value, goods_number } of records.find(StockRows))
      expect(Math.abs(value / goods_number - 1000), told(`${value} for ${goods_number} in row ${id}`)).toBeLessThan(10)
    const parties: Party[] = [
      ...customers.map((id) => ({ side: 'customer', id }) as const),
      ...suppliers.map((id) => ({ side: 'supplier', id }) as const),
    ]
    for (const party of parties) {
      const { arrears, advance, name } = standingOf(records, party)
      const open = () => openDocuments(records, party).map((each) => `${each.order_sn}: ${yuan(each.open)}`)
      const entries = records.find(SIDES[party.side].Ledger, { where: { party_id: party.id } })
      const trade = records
        .find(TradeLines)
        .filter((line) => line.party_id === party.id && (line.kind === 'purchase') === (party.side === 'supplier'))
      const notes = records.find(Settlements, { where: { side: party.side } }).filter((note) => note.party_id === party.id)
      expect(
        {
          traded: sumOf(trade, ({ amount }) => amount),
          letOff: sumOf(notes, (note) => note.let_off),
          open: arrears > 0 ? [] : open().filter((each) => !each.includes(': -')),
        },
        told(`${party.side} ${name}: ${arrears} owed, ${advance} paid ahead`),
      ).toEqual({ traded: 0, letOff: 0, open: [] })
      // What is left is the money that was paid, and a debt of as much ends it.
      const online = party.side === 'customer' ? records.find(OnlineOrders, { where: { customer_id: party.id } }) : []
      const onPlatform = sumOf(online, (order) => order.money_paid - order.paid_back)
      const former = sumOf(entries, ({ bill_kind, amount }) => (bill_kind === 'openingDebt' ? amount : 0))
      // An old debt may have been let off, which no goods bring back.
      expect(sumOf(entries, ({ money, discount }) => money + discount) + onPlatform).toBe(advance - arrears + former)
      if (!arrears) continue
      const [path, decide, pay, id] =
        party.side === 'customer'
          ? (['insert_beginning_receivable', 'beginning_receivable_audit', 'custom/pay', 'customer_id'] as const)
          : (['insert_beginning_pay', 'beginning_pay_audit', 'suppliers/pay', 'suppliers_id'] as const)
      // Only a payment that was reversed after its goods had been paid back leaves a debt.
      if (arrears > 0) must(pay, { [id]: party.id, pay_name: '现金', price: yuan(arrears) })
      else {
        must(`beginning/${path}`, { [id]: party.id, amount: yuan(-arrears) })
        must(`beginning/${decide}`, { id: records.first(OpeningDebts, { type: CONTACT_TYPE[party.side] })!.id, status: '1' })
      }
      expect({ ...standingOf(records, party), open: open() }, told(name)).toMatchObject({
        arrears: 0,
        loose: 0,
        open: [],
      })
    }
  })
  firm.service.close()
})
