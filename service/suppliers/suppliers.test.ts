import { expect, test } from 'vitest'
import { ACCOUNT_TYPE } from '@/contract/finance'
import { balancesOf, openBooks } from '../books/check/check-books'
import { PayAccounts } from '../books/tables/money'
import { Suppliers } from '../books/tables/parties'
import { OpeningDebts } from '../opening-balances/tables'
import { buying } from '../purchasing/fixture'
import { colleague, named } from '../testing/people'

/** A company with a new supplier in a new category. */
function withSupplier() {
  const admin = openBooks()
  const { ask } = admin
  const { cat_id } = ask('/api/suppliers/add_edit_cat', { cat_id: '', cat_name: '甲类', cat_desc: '', sort: '1' }).data
  const fields = { suppliers_name: '账本供货商', area: ',,', cat_id, phone: '13700000001' }
  const { suppliers_id } = ask('/api/suppliers/add_edit', { suppliers_id: '', ...fields }).data
  const detail = () => ask('/api/suppliers/detail', { suppliers_id }).data
  const pay = (sent: object) => ask('/api/suppliers/pay', { suppliers_id, pay_name: '现金', ...sent })
  const log = () => ask('/api/suppliers/log_list', { suppliers_id, page: 1, limit: 20 }).data
  return { ...admin, cat_id, fields, suppliers_id, detail, pay, log }
}

test('a supplier is kept in its category, and outlives it', () => {
  const { ask, cat_id, fields, suppliers_id, detail } = withSupplier()
  const category = () => ask('/api/suppliers/cat_list').data.find((each) => each.cat_id === cat_id)
  expect(category()).toMatchObject({ cat_name: '甲类', sort: 1, number: 1 })
  expect(detail()).toMatchObject({ ...fields, arrears_price: '0.00', is_scm: 0 })
  expect(ask('/api/suppliers/add_edit', { suppliers_id: '', ...fields }).data).toEqual({ suppliers_id })

  ask('/api/suppliers/add_edit', { suppliers_id, suppliers_name: '改名', phone: '' })
  expect(detail()).toMatchObject({ suppliers_name: '改名', phone: '', cat_id })
  for (const wrong of [{ suppliers_name: ' ' }, { cat_id: 9999 }, { suppliers_id: 9999 }])
    expect(ask('/api/suppliers/add_edit', { suppliers_id, ...fields, ...wrong }).status).toBe(-1)
  expect(ask('/api/suppliers/add_edit_cat', { cat_name: '甲类' }).msg).toBe('已有同名的分类')

  expect([1, 2].map(() => ask('/api/suppliers/remove_cat', { cat_id }).status)).toEqual([1, -1])
  expect([category(), detail().cat_id]).toEqual([undefined, 0])
})

test('an account is saved with holder and number, and deleted without both', () => {
  const { ask, service, suppliers_id } = withSupplier()
  const blank = { bname: '', bname2: '', is_delete: '', wechat: [], alipay: [], balance: '', account: '', account_number: '' }
  const save = (sent: object, by = ask) => by('/api/suppliers/add_edit_account', { bankaccount_id: '', suppliers_id, ...blank, ...sent })
  const accounts = () => ask('/api/suppliers/account_list', { suppliers_id }).data
  const account = { account: '户名', account_number: '6222' }
  const { bankaccount_id } = save(account).data
  expect(accounts()).toMatchObject([{ ...account, balance: '' }])

  expect(save({}).status).toBe(-1)
  expect(save({ bankaccount_id, account: '户名' }).status).toBe(-1)
  expect(save({ bankaccount_id, suppliers_id: 1 }).status).toBe(-1)
  expect(save({ bankaccount_id }, named(service, '金穗粮油').ask).status).toBe(-1)
  expect(accounts()).toHaveLength(1)

  expect([save({ bankaccount_id }).status, accounts()]).toEqual([1, []])
  save(account)
  expect(accounts()).toHaveLength(1)
})

test('a payment lowers what is owed and the till, once', () => {
  const { ask, service, records, suppliers_id, detail, pay, log } = withSupplier()
  const figures = () => [
    Number(detail().arrears_price),
    Number(ask('/api/finance/trading_list', { pay_account: '现金', page: 1 }).data[0]!.after_money),
    Number(ask<Record<string, string>>('/api/supplier/get_info' as string).data.y_pay_money),
  ]
  ask('/api/beginning/insert_beginning_pay', { suppliers_id, amount: '105.5' })
  ask('/api/beginning/beginning_pay_audit', { id: records.first(OpeningDebts)!.id, status: '1' })
  const [balances, before] = [balancesOf(records), figures()]
  for (const wrong of [
    { price: 'abc' },
    { price: '' },
    { price: '0' },
    { price: '-1' },
    { pay_name: '' },
    { suppliers_id: '' },
    { discount_price: '105' },
  ])
    expect(pay({ price: '1', ...wrong }).status, JSON.stringify(wrong)).toBe(-1)
  expect(colleague(service, 'purchasing.write').ask('/api/suppliers/pay', { suppliers_id, pay_name: '现金', price: '1' }).status).toBe(-1)
  expect(balancesOf(records)).toEqual(balances)

  expect([1, 2].map(() => pay({ price: '100', discount_price: '5', marke: '' }).status)).toEqual([1, -1])
  expect(figures().map((now, at) => Math.round((now - before[at]!) * 100) / 100)).toEqual([-105, -100, 100])
  expect(log()).toMatchObject([{ price: '100.00', discount_price: '5.00', tatol_price: '105.00', account_name: '现金' }])
  pay({ price: '0', discount_price: '0.5' })
  expect(log()[0]).toMatchObject({ price: '0.00', tatol_price: '0.50', account_name: '' })
})

test('what was bought is paid, and reported with what was sold of it', () => {
  const { ask, service, suppliers_id, detail, pay, log } = withSupplier()
  const { buy, line, goods_id, goods_name, goods_attr, stock_id } = buying(service)
  const report = (name: `${'procurement' | 'sales'}_${'summary' | 'details'}`) => ask(`/api/suppliers/${name}_list`, { suppliers_id }).data
  const { id: order_id } = buy(line(), { suppliers_id })
  pay({ price: '100', discount_price: '5', marke: '' })
  expect([detail().arrears_price, log().length]).toEqual(['95.00', 1])
  expect(Number(ask('/api/supplier_purchase/order_detail', { order_id }).data.arrears_price)).toBe(95)

  // Neither an arrival that was taken back nor its freight is reported.
  const { id } = buy(`${line(3)},${line(2, 9)}`, { suppliers_id, shipping_fee: '8' })
  expect(report('procurement_details')).toHaveLength(2)
  ask('/api/finance/instorage_audit', { id, status: '-1' })
  expect(report('procurement_summary')).toMatchObject([{ goods_name, unit: '个', all_number: 20, all_total_price: '200.00' }])
  expect(report('procurement_details')).toMatchObject([{ goods_number: 20, total_price: '200.00' }])

  expect(ask('/api/goods/add_edit_goods', { goods_id, goods_name, suppliers_id }).msg).toContain('成功')
  const { customer_id } = ask('/api/custom/add_edit', { name: '账本客户' }).data
  const sale = ask<{ id: number }>('/api/order/add' as string, {
    goods_list: `${goods_id}_5_100_${goods_attr}___${stock_id}_20_0_0`,
    customerid: customer_id,
    shipping_id: 1,
    cash_type: 2,
    print_title: 't',
  }).data
  expect(report('sales_summary')).toEqual([])
  ask('/api/finance/offline_audit', { id: sale.id, status: '2' })
  expect(report('sales_summary')).toMatchObject([{ all_number: 5, all_total_price: '100.00' }])
  expect(report('sales_details')).toMatchObject([{ goods_number: 5, total_price: '100.00', bill_name: '销售单' }])

  // The goods get another supplier: what was sold before stays, and so does what comes back of it.
  const { suppliers_id: other } = ask('/api/suppliers/add_edit', { suppliers_name: '后来的供货商' }).data
  ask('/api/goods/add_edit_goods', { goods_id, goods_name, suppliers_id: other })
  ask('/api/order/send_order', { id: sale.id })
  const [sold] = ask('/api/order/order_detail', { order_id: sale.id }).data.goods_info
  ask('/api/order/back_order', { back_list: `${sold!.id}_2_20_5_${sold!.wid}_` })
  ask('/api/order/confirm_back', { id: sold!.id, status: '1' })
  expect(report('sales_summary')).toMatchObject([{ all_number: 3, all_total_price: '60.00' }])
})

test('money that went to the wrong supplier, and a deposit that one gives back, are put right as the README says', () => {
  const { ask, service, records, suppliers_id: wrong, pay } = withSupplier()
  const { buy, suppliers_id: right, payable } = buying(service)
  const enter = (suppliers_id: number, amount: number) => {
    ask('/api/beginning/insert_beginning_pay', { suppliers_id, amount })
    ask('/api/beginning/beginning_pay_audit', { id: records.first(OpeningDebts)!.id, status: '1' })
  }
  const balance = (pay_type: number) => records.first(PayAccounts, { pay_type })!.balance / 100
  const figures = () => [records.need(Suppliers, wrong).arrears / 100, payable(), balance(ACCOUNT_TYPE.cash), balance(ACCOUNT_TYPE.petty)]
  const before = figures()
  const since = () => figures().map((figure, at) => Math.round((figure - before[at]!) * 100) / 100)

  // 200 were owed to one, and went to the other.
  buy()
  pay({ price: '200' })
  expect(since()).toEqual([-200, 200, -200, 0])
  enter(wrong, 200)
  enter(right, -200)
  expect(since()).toEqual([0, 0, -200, 0])

  // A deposit of 500 from before the company moved in.
  enter(wrong, -500)
  ask('/api/finance/petty_cash_add', { price: '500' })
  enter(wrong, 500)
  expect(since()).toEqual([0, 0, -200, 500])
})
