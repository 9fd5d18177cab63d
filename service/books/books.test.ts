import { expect, test } from 'vitest'
import { SETTLED_TYPE } from '@/contract/finance'
import { toFen } from '@/contract/money'
import { PURCHASE_STATE } from '@/contract/purchasing'
import type { StockMovementRow } from '@/contract/warehouses'
import { clock } from '../core/clock'
import { Sample } from '../core/sample'
import { addCustomer } from '../customers/register'
import { type PurchaseLine, PurchaseLines, type PurchaseOrder, PurchaseOrders } from '../purchasing/tables'
import type { Bill } from './bills'
import { balancesOf, faultsInBooks, openBooks } from './check/check-books'
import { bookArrears, bookPayable } from './debts'
import { decideForm, reverseForm, saveForm, type SentForm } from './forms'
import { accountFor, bookMoney } from './money'
import { paySupplier } from './payments'
import { openDocuments, UNSETTLED } from './settlement'
import { standingOf, supplier } from './sides'
import { holdStock, receiveStock } from './stock'
import { Variants } from './tables/goods'
import { PayAccounts } from './tables/money'
import { Suppliers } from './tables/parties'
import { StockRows } from './tables/stock'
import { bookTrade } from './trade'

/** A new customer, a well stocked row, and the figures as they have changed since. */
function openShop() {
  const { service, user_id, ask: reply } = openBooks()
  const admin = new Sample(service, user_id)
  const { ask, records } = admin
  const row = admin.one(StockRows, { goods_number: { above: 50 } })
  const { customer_id } = addCustomer(records, { name: '账本客户' })
  const figures = (): Record<string, unknown> => ({
    ...ask('/api/supplier/get_info'),
    till: ask('/api/finance/trading_list', { pay_account: '现金', page: 1 })[0]!.after_money,
    debt: ask('/api/custom/get_user_info', { customer_id }).arrears_price,
    stock: records.need(StockRows, row.id).goods_number,
  })
  let before = figures()
  function changes() {
    const [then, now] = [before, (before = figures())]
    return Object.fromEntries(Object.keys(now).map((name) => [name, (toFen(now[name]) - toFen(then[name])) / 100]))
  }
  function sell(quantity: number, fields = {}) {
    const goods_list = `${row.gid}_${quantity}_100_${row.goods_attr}___${row.id}_20_0_0`
    const { id } = ask('/api/order/add', { goods_list, customerid: customer_id, cash_type: 2, ...fields })
    ask('/api/finance/offline_audit', { id, status: '2' })
    ask('/api/order/send_order', { id })
    return id
  }
  const open = () => ask('/api/order/offline_pay_list', { customer_id, page: 1 }).map((each) => [each.id, each.arrears_price])
  const pay = (price: number) => ask('/api/custom/pay', { customer_id, pay_name: '现金', price })
  return { admin, reply, row, customer_id, changes, sell, open, pay }
}

test('a sale is shipped, paid in two ways and partly returned, and every book follows', () => {
  const { admin, reply, row, customer_id, changes, sell, open, pay } = openShop()
  const { ask } = admin
  const order = sell(5)
  const [line] = ask('/api/order/order_detail', { order_id: order }).goods_info
  const sold = changes()
  expect(sold).toMatchObject({ debt: 100, y_money: 100, offline_money: 100, y_order_num: 1, stock: -5, goods_w_total: -5 })
  expect(sold.goods_total_price).toBeCloseTo((-5 * row.cost_price) / 100, 1)

  const today = clock.today()
  const filter = { in_out: '2', type: '8', wid: row.wid, goods_name: line!.goods_name, start_time: today, end_time: today }
  const [out] = ask('/api/warehouse/all_log', filter)
  expect(ask('/api/warehouse/out_detail', { id: out!.id })).toMatchObject({
    storage_number: 5,
    user_name: '账本客户',
    storage_price: '20.00',
  })
  expect(reply('/api/warehouse/detail', { id: out!.id }).status).toBe(0)
  for (const other of [{ goods_sn: '没有' }, { goods_attr: '没有' }, { type: '9' }])
    expect(ask('/api/warehouse/all_log', { ...filter, ...other })).toEqual([])
  const { product_sn } = admin.records.need(Variants, row.goods_attr)
  expect([product_sn, ask('/api/warehouse/all_log', { ...filter, goods_sn: product_sn })]).toEqual([expect.stringMatching(/./), [out]])

  pay(60)
  expect([changes(), open()]).toMatchObject([{ debt: -60, till: 60, y_cash_money: 60 }, [[order, '40.00']]])
  const [entry] = ask('/api/finance/trading_list', { page: 1 })
  expect(entry).toMatchObject({ change_money: '60.00', user_name: '账本客户', pay_account: '现金', type_name: '收款' })
  expect(toFen(entry!.after_money) - toFen(entry!.before_money)).toBe(6000)

  const collect = (amount: number, fields: object) =>
    reply('/api/order/add_edit_cash_form', { customer_id, pay_list: `${order}_${amount}`, no_audit: 1, ...fields }).status
  expect([collect(100, { pay_type: 'cash', total_pay_price: 100 }), collect(40, { pay_type: 'draft', total_pay_price: 40 })]).toEqual([
    -1, 1,
  ])
  expect(changes()).toMatchObject({ debt: -40, y_cash_money: 40, till: 0 })

  ask('/api/order/back_order', { back_list: `${line!.id}_2_20_5_${row.wid}_1` })
  ask('/api/order/confirm_back', { id: line!.id, status: '2' })
  expect([changes(), open()]).toMatchObject([{ debt: -40, y_money: -40, offline_money: 0, stock: 2 }, []])
  expect(ask('/api/custom/get_user_info', { customer_id })).toMatchObject({ m_money: '60.00', l_order_money: '100.00', total_order: 1 })

  const total = (path: `/api/warehouse/search_${'' | 'out_'}list`, page = 1): number => {
    const rows = ask(path, { swg_id: row.id, page }) as StockMovementRow[]
    return rows.reduce((sum, each) => sum + each.inStorage_number + each.storage_number, rows.length && total(path, page + 1))
  }
  expect(total('/api/warehouse/search_list') - total('/api/warehouse/search_out_list')).toBe(row.goods_number - 3)

  // What he has with us pays a part of the next order.
  const next = sell(3)
  expect(open()).toEqual([[next, '20.00']])
  expect(collect(20, { pay_list: `${next}_20`, total_pay_price: 20 })).toBe(1)
  expect([changes(), open()]).toMatchObject([{ debt: 40, till: 20 }, []])
})

test('the very sum of an open order pays that one, though another is older', () => {
  const { sell, open, pay } = openShop()
  const first = sell(1)
  sell(3)
  pay(60)
  expect(open()).toEqual([[first, '20.00']])
})

test('a payment pays loose debt, then the oldest orders, and last those that a form is about to pay', () => {
  const { admin, customer_id, sell, open, pay } = openShop()
  bookArrears(admin, { kind: 'openingDebt', id: 0, sn: '' }, customer_id, 3000)
  const [first, second, third] = [sell(1), sell(2), sell(3)]
  const form = admin.ask('/api/order/add_edit_cash_form', { pay_list: `${first}_20` })
  pay(80)
  expect(open()).toEqual([
    [first, '20.00'],
    [third, '50.00'],
  ])
  expect(admin.ask('/api/order/order_detail', { order_id: second }).confirm_pay).toBe(1)
  admin.ask('/api/order/cash_form_audit', { id: form.id, status: '1' })
  expect(open()).toEqual([[third, '50.00']])
})

test('money goes back to the account that it came to, whatever that is called by now', () => {
  const { admin, sell, customer_id } = openShop()
  const { ask, records } = admin
  const order = sell(5)
  const before = balancesOf(records)
  const form = ask('/api/order/add_edit_cash_form', { customer_id, pay_list: `${order}_100`, pay_type: 'transfer', pay_name: '微信收款' })
  records.change(PayAccounts, admin.one(PayAccounts, { pay_name: '微信收款' }).id, { pay_name: '门店微信' })
  ask('/api/order/cash_form_audit', { id: form.id, status: '1' })
  ask('/api/order/rollback_cash_form', { id: form.id })
  expect(ask('/api/finance/trading_list', { pay_account: '门店微信' }).slice(0, 2)).toMatchObject([
    { change_money: '-100.00' },
    { change_money: '100.00' },
  ])
  expect(balancesOf(records)).toEqual(before)
})

test('the ledger shows the order behind money that was paid at once', () => {
  const { admin, sell, pay } = openShop()
  sell(2, { cash_type: 1, cash_way: '1', shipping_fee: '5' })
  pay(1)
  const newest = (filter: object) => admin.ask('/api/finance/trading_list', filter)[0]
  const details = (type: string) => admin.ask('/api/finance/trading_details', { trading_id: newest({ type, status: '1' })!.trading_id })
  expect(details('1')).toMatchObject({
    goods_amount: '40.00',
    order_amount: '45.00',
    goods_info: [{ goods_price: '20.00', goods_number: 2 }],
  })
  expect(details('4')).toMatchObject({ pay_name: '现金', trading_price: '1.00' })
  expect([newest({ pay_account: '没有的账户' }), newest({ type: '4', status: '2' })]).toEqual([undefined, undefined])
})

test('every form finds its account', () => {
  const { admin } = openShop()
  const { records } = admin
  const bank = admin.one(PayAccounts, { pay_name: '农业银行 尾号6620' })
  for (const [choice, name] of [
    [{ way: 'cash' }, '现金'],
    [{ way: 'cash', name: '微信收款' }, '微信收款'],
    [{ way: 'draft', name: '现金' }, '汇票'],
    [{ way: 'alipay', name: '别名' }, '支付宝收款'],
    [{ way: 'petty' }, '备用金'],
    [{ name: '微信(yongshun-food)' }, '微信收款'],
    [{ way: 'bank', name: bank.bname + bank.account_number }, bank.pay_name],
    [{ way: 'transfer', name: `${bank.bname2}(${bank.account_number})` }, bank.pay_name],
    [{ way: 'bank', id: bank.id }, bank.pay_name],
  ] as const)
    expect(accountFor(records, choice).pay_name).toBe(name)
  for (const choice of [{}, { way: 'bank' }, { way: 'transfer', name: '没有' }] as const)
    expect(() => accountFor(records, choice)).toThrow('请选择付款方式')

  const petty = accountFor(records, { way: 'petty' })
  const spend = () => bookMoney(admin, { kind: 'expense', id: 0, sn: '' }, petty.id, -petty.balance - 1, { party: 'expense' })
  expect(spend).toThrow('备用金不足')
  expect(admin.ask('/api/finance/get_all_pay').filter(({ pay_name }) => ['汇票', '备用金'].includes(pay_name))).toEqual([])
})

test('suppliers are paid by forms and by plain payments, as customers pay', () => {
  const { admin, row, changes } = openShop()
  const { records } = admin
  const { suppliers_id } = records.add(Suppliers, {
    ...admin.one(Suppliers),
    suppliers_name: '账本供货商',
    arrears: 0,
    advance: 0,
    loose: 0,
  })
  function buy(order_amount: number) {
    const head = {
      suppliers_id,
      order_sn: `CG${order_amount}`,
      status: PURCHASE_STATE.arrived,
      add_time: clock.now(),
      tax: 0,
      shipping_fee: 0,
    }
    const { id } = records.add(PurchaseOrders, { ...head, ...UNSETTLED, order_amount, open: order_amount } as PurchaseOrder)
    records.add(PurchaseLines, { order_id: id, quantity: 20, unit_ratio: 1, amount: order_amount } as PurchaseLine)
    const bill: Bill = { kind: 'purchaseOrder', id, sn: head.order_sn }
    const { stock_id } = receiveStock(admin, bill, {
      wid: row.wid,
      gid: row.gid,
      goods_attr: row.goods_attr,
      quantity: 20,
      value: order_amount,
    })
    bookTrade(admin, bill, { date: head.add_time, party_id: suppliers_id, lines: [{ stock_id, quantity: 20, amount: order_amount }] })
    bookPayable(admin, bill, suppliers_id, order_amount)
    return id
  }
  const [first, second] = [buy(20_000), buy(5000)]
  expect(changes()).toMatchObject({ y_purchase_money: 250, suppliers_arrears_money_add: 250, goods_total_price: 250, y_money: 0 })
  const open = () => openDocuments(records, supplier(suppliers_id)).map((each) => each.open)
  function passed(amount: number, fields: Partial<SentForm>) {
    const blank = { purpose: 'debt', pay_type: 'cash', pay_name: '', note: '', zekou: '', zekou_price: 0, party_id: suppliers_id } as const
    const { id } = saveForm(admin, 'supplier', { ...blank, lines: [{ type: SETTLED_TYPE.order, id: first, amount }], ...fields })
    decideForm(admin, 'supplier', id, true)
    return id
  }

  const before = balancesOf(records)
  const form = passed(12_000, { total_pay_price: 11_000, zekou_price: 1000 })
  expect([changes(), open()]).toMatchObject([{ suppliers_arrears_money: -120, till: -110, y_pay_money: 110 }, [8000, 5000]])
  reverseForm(admin, 'supplier', form)
  expect(balancesOf(records)).toEqual(before)

  const ahead = passed(12_000, { total_pay_price: 15_000, purpose: 'advance' })
  expect(standingOf(records, supplier(suppliers_id))).toMatchObject({ arrears: 13_000, advance: 3000 })
  passed(3000, { purpose: 'fromAdvance' })
  // What was paid ahead and used since is owed again.
  reverseForm(admin, 'supplier', ahead)
  expect([standingOf(records, supplier(suppliers_id)), open()]).toMatchObject([{ arrears: 25_000, advance: 0 }, [20_000, 5000]])
  passed(15_000, {})

  paySupplier(admin, suppliers_id, { price: 5500, discount_price: 500, pay_name: '现金', orders: [second] })
  expect([open(), records.need(PurchaseOrders, second).open]).toEqual([[4000], 0])
})

test('the check finds what went past the books', () => {
  const { admin, row, customer_id } = openShop()
  const bill: Bill = { kind: 'repairOrder', id: 0, sn: '' }
  const tamper = (by: number) => {
    holdStock(admin.records, row.id, by)
    admin.records.change(StockRows, row.id, { goods_number: admin.records.need(StockRows, row.id).goods_number + by })
    bookArrears(admin, bill, customer_id, by * 100)
  }
  tamper(1)
  expect(faultsInBooks(admin.service)).toEqual(
    [`stock row ${row.id} is`, `held of stock row ${row.id} is`, 'open documents and loose debt is 100'].map((fault) =>
      expect.stringContaining(fault),
    ),
  )
  tamper(-1)
})

test('no debt grows beyond what can be typed into its payment', () => {
  const admin = openBooks()
  const { customer_id } = addCustomer(admin.records, { name: '账本客户' })
  const owe = (fen: number) => bookArrears(admin, { kind: 'openingDebt', id: 0, sn: '' }, customer_id, fen)
  owe(toFen('999999999999.99'))
  expect(() => owe(1)).toThrow('客户的欠款金额太大')
})
