// Accounts, petty cash and what expenses book on them.
import { expect, test } from 'vitest'
import { balancesOf, openBooks } from '../books/check/check-books'
import { Suppliers } from '../books/tables/parties'
import { clock } from '../core/clock'
import { Companies } from '../core/session'
import { Departments } from '../staff/tables'
import { named } from '../testing/people'

const BANK = {
  pay_type: 'bank',
  pay_id: '',
  bankaccount_id: '',
  bname: '建设银行',
  bname2: '福田支行',
  account: '永顺',
  account_number: '62170001',
  is_open: '1',
  is_delete: '',
}

function office() {
  const boss = openBooks()
  const { ask, records } = boss
  const banks = () => ask<{ bankaccount_id: number; account_number: string }[]>('/api/finance/get_pay_info', { pay_type: 'bank' }).data
  const offered = () => ask('/api/finance/get_all_pay').data.map(({ id }) => id)
  expect(ask('/api/finance/add_edit', BANK).status).toBe(1)
  const bank = banks().find(({ account_number }) => account_number === BANK.account_number)!.bankaccount_id
  const category = ask('/api/finance/expenses_cate_add', { cate_name: '账本费' }).data
  const agent = { agent_name: '经办', agent_info: '', agent_phone: '', agent_id: '', is_delete: '' }
  expect(ask('/api/finance/agent_add_edit', agent).status).toBe(0)

  const spend = (amount: number | string, more: object) =>
    ask('/api/finance/expenses_add', {
      add_time: clock.now(),
      depart_id: records.first(Departments, {})!.id,
      marke: 'm',
      agent: ask('/api/finance/agent_list', { page: 1 }).data[0]!.agent_id,
      pay_type: '0',
      pay_id: '0',
      info_list: `${category}_账本费_${amount}_`,
      total_amount: 1,
      undertaker_type: '0',
      undertaker_id: '',
      ...more,
    })
  const figures = () => ask<Record<string, unknown>>('/api/supplier/get_info').data
  const newest = (pay_account: string | number) => ask('/api/finance/trading_list', { pay_account, page: 1 }).data[0]!
  return { ...boss, banks, offered, bank, category, spend, figures, newest, costs: () => Number(figures().y_expenses_money) }
}

test('an expense leaves its account and counts as cost, unless a customer or a supplier bears it', () => {
  const { ask, records, offered, bank, category, spend, figures, newest, costs } = office()
  const before = costs()
  expect(offered()).toContain(bank)

  const info_list = `${category}_账本费_30.5_a,${category}_账本费_19.5_`
  expect(spend(0, { pay_type: '3', pay_id: bank, pay_name: '建设银行62170001', info_list }).status).toBe(1)
  expect(ask('/api/finance/expenses_list', { page: 1 }).data[0]).toMatchObject({ total_amount: '50.00', agent_name: '经办' })
  expect(newest(bank)).toMatchObject({ before_money: '0.00', after_money: '-50.00' })
  expect(costs()).toBeCloseTo(before + 50)
  expect(ask('/api/finance/add_edit', { ...BANK, bankaccount_id: bank, is_delete: '1' }).status).toBe(-1)

  const petty = () => Number(ask('/api/finance/petty_cash', { page: 1 }).data[0]!.after_price)
  const [box, workbench] = [petty(), figures()]
  ask('/api/finance/petty_cash_add', { price: '200' })
  // a second tap
  ask('/api/finance/petty_cash_add', { price: '200' })
  expect([petty(), figures()]).toEqual([box + 200, workbench])
  spend(20, { pay_type: '4' })
  expect(petty()).toBe(box + 180)

  const customer_id = ask<{ customer_id: number }>('/api/custom/add_edit', { name: '账本客户' }).data.customer_id
  spend(15, { undertaker_type: '1', undertaker_id: customer_id })
  expect(newest('现金')).toMatchObject({
    change_money: '-15.00',
    user_name: '账本客户',
    change_desc: expect.stringContaining('账本费'),
  })
  expect(Number(ask<{ arrears_price: string }>('/api/custom/get_user_info', { customer_id }).data.arrears_price)).toBe(15)
  const { suppliers_id, arrears } = records.first(Suppliers, {})!
  spend(7, { undertaker_type: '2', undertaker_id: suppliers_id })
  expect(records.need(Suppliers, suppliers_id).arrears).toBe(arrears - 700)
  expect(costs()).toBeCloseTo(before + 70)

  // An expense counts on the day on which the money was spent, once that has come.
  const lastNovember = () => Number(ask<{ month_money: string }[]>('/api/report/last_years_expenses_report').data[10]!.month_money)
  const year = Number(clock.today().slice(0, 4))
  const november = lastNovember()
  spend(9, { add_time: `${year + 1}-01-02 10:00` })
  spend(8, { add_time: `${year - 1}-11-30 10:00` })
  expect([costs(), lastNovember()]).toEqual([expect.closeTo(before + 70), expect.closeTo(november + 8)])
})

test('what cannot be booked is refused and changes nothing', () => {
  const { ask, records, spend } = office()
  const before = balancesOf(records)
  const replies = [
    ...['abc', '', '-99999999'].map((price) => ask('/api/finance/petty_cash_add', { price })),
    ...['', 'x', -5].map((amount) => spend(amount, {})),
    spend(1, { info_list: '___' }),
    spend(1, { pay_type: '3', pay_id: '' }),
    spend(99_999_999, { pay_type: '4' }),
    spend(1, { undertaker_type: '1' }),
    spend(1, { agent: 999_999 }),
    ask('/api/finance/expenses_cate_add', { cate_name: '账本费' }),
    ask('/api/finance/add_edit', BANK),
  ]
  expect(replies.map(({ status }) => status)).toEqual(replies.map(() => -1))
  expect(balancesOf(records)).toEqual(before)
})

test('there is one account with a payment service; a bank account is switched off, and deleted while empty', () => {
  const { ask, banks, offered, bank, spend } = office()
  const before = offered()
  ask('/api/finance/add_edit', { pay_type: 'alipay', pay_id: '', payment_name: '永顺', payment_account: 'a@b', is_open: '1' })
  expect(offered()).toEqual(before)
  expect(ask('/api/finance/get_pay_info', { pay_type: 'alipay' }).data).toMatchObject({ pay_id: 1, payment_account: 'a@b', enabled: 1 })

  ask('/api/finance/add_edit', { ...BANK, bankaccount_id: bank, is_open: '0' })
  ask('/api/finance/add_edit', { pay_type: 'alipay', payment_name: '永顺', payment_account: 'a@b', is_open: '0' })
  expect(offered()).not.toContain(bank)
  for (const way of [{ pay_type: '3', pay_id: bank }, { pay_type: '2' }]) expect(spend(1, way).msg).toContain('账号已停用')
  const remove = () => ask('/api/finance/add_edit', { pay_type: 'bank', bankaccount_id: bank, is_delete: '1' }).status
  expect([remove(), remove(), banks().some(({ bankaccount_id }) => bankaccount_id === bank)]).toEqual([1, -1, false])
})

test('the log of the platform balance ends at the balance; identity cards are for finance alone', () => {
  const { ask, service, records } = openBooks()
  const [newest] = ask('/api/finance/balancelog_list', { page: 1, limit: 10 }).data
  expect(Math.round(Number(newest!.after_money) * 100)).toBe(service.store.company(0).need(Companies, records.company!).balance)

  ask('/api/finance/agent_add_edit', { agent_name: '经办', agent_info: '440301199001010011' })
  const card = (user_name: string) => named(service, user_name).ask('/api/finance/agent_list', { page: 1 }).data[0]!.agent_info
  expect([card('黄丽娟'), card('李想')]).toEqual(['440301199001010011', ''])
})

test('an applicant adds no category, not even one that was deleted', () => {
  const { ask, service } = openBooks()
  const add = (cate_name: string) => named(service, '李想').ask('/api/finance/expenses_cate_add', { cate_name }).status
  const fuel = ask('/api/finance/expenses_cate').data.find(({ cate_name }) => cate_name === '油费')!
  ask('/api/finance/expenses_cate_del', { id: fuel.id })
  expect([add('烟酒费'), add('油费')]).toEqual([-1, -1])
})
