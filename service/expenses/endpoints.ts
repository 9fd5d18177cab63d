import { BEARER, BEARERS, EXPENSE_LINE_FIELDS, EXPENSE_PAY_TYPES, type ExpenseLine, type ExpenseRecord } from '@/contract/expenses'
import { wayOfClassicCode } from '@/contract/finance'
import { sumOf, yuan } from '@/contract/money'
import { bookPayment } from '../books/debts'
import { accountFor, accountName, bookMoney } from '../books/money'
import { customer, standingOf, supplier } from '../books/sides'
import { PayAccounts } from '../books/tables/money'
import { done, endpoint, rows, writingOnce } from '../core/endpoints'
import { dayAndTime, id, ignored, money, oneOf, records as listOf, refuse, required, text } from '../core/fields'
import { nextNumber } from '../core/numbers'
import { paging } from '../core/paging'
import type { Records } from '../core/store'
import { Agents, ExpenseCategories } from '../finance/tables'
import { Departments } from '../staff/tables'
import { Expenses } from './tables'

const codes = <V extends string>(choices: readonly { value: V }[]) => choices.map(({ value }) => value)

function readLine(records: Records, line: ExpenseLine, at: number) {
  const { id: cate_id, cate_name } = records.need(ExpenseCategories, id('费用类别')(line.id, 'id'), `请选择第${at + 1}项的费用类别`)
  const amount = money('金额')(line.piece, 'piece')
  return amount > 0 ? { cate_id, cate_name, amount, note: line.model } : refuse(`第${at + 1}项的金额必须大于0`)
}

export default {
  '/api/finance/expenses_list': endpoint('finance.read', { page: paging() }, ({ page }, { records }) => {
    const accounts = new Map(records.find(PayAccounts).map(({ id, pay_name }) => [id, pay_name]))
    return rows(
      records.find(Expenses, page).map(({ lines, account_id, total_amount, ...expense }): ExpenseRecord => ({
        ...expense,
        info: lines.map(({ cate_name, amount, note }) => ({ expenses_cate: cate_name, amount: yuan(amount), note })),
        pay_name: accounts.get(account_id) ?? '',
        total_amount: yuan(total_amount),
      })),
    )
  }),

  /** What a customer or a supplier bears is paid to them, or for them: it is no cost of the company, and lowers what the customer has paid. */
  '/api/finance/expenses_add': writingOnce(
    'finance.write',
    '新增费用开支',
    {
      add_time: required(dayAndTime('开支时间'), '开支时间'),
      depart_id: id('部门'),
      marke: text('摘要'),
      agent: id('经办人'),
      pay_type: oneOf(codes(EXPENSE_PAY_TYPES), '付款方式'),
      pay_id: id('付款账号'),
      pay_name: text(),
      info_list: required(listOf(EXPENSE_LINE_FIELDS, '费用详情'), '费用详情'),
      total_amount: ignored,
      undertaker_type: oneOf(codes(BEARERS), '费用承担对象'),
      undertaker_id: id('费用承担对象'),
    },
    ({ add_time, depart_id, marke, agent, pay_type, pay_id, pay_name, info_list, undertaker_type, undertaker_id }, call) => {
      const { records } = call
      const lines = info_list.map((line, at) => readLine(records, line, at))
      const total_amount = sumOf(lines, ({ amount }) => amount)
      const way = wayOfClassicCode(pay_type)
      // By its name, since an id also lets an account through that was switched off.
      const name = way === 'bank' ? accountName(records, pay_id) || pay_name : ''
      const account_id = accountFor(records, { way, name }, '请选择付款账号').id
      const bearer = undertaker_type === BEARER.own ? undefined : (undertaker_type === BEARER.customer ? customer : supplier)(undertaker_id)
      const party_name = bearer && standingOf(records, bearer).name
      const bearerKind = BEARERS.find(({ value }) => value === undertaker_type)!.name

      const expense = records.add(Expenses, {
        expense_sn: nextNumber(records, 'FY'),
        add_time,
        depart_id,
        depart_name: depart_id ? records.need(Departments, depart_id).depart_name : null,
        agent,
        agent_name: agent ? records.need(Agents, agent).agent_name : '',
        marke,
        account_id,
        lines,
        total_amount,
        undertaker_type,
        undertaker_id: bearer?.id ?? 0,
        undertaker: party_name ? `${bearerKind}：${party_name}` : bearerKind,
        operator_name: call.account.user_name,
      })
      const bill = { kind: 'expense', id: expense.id, sn: expense.expense_sn, party_name } as const
      const reason = [...new Set(lines.map(({ cate_name }) => cate_name))].join('、')
      const money = bearer?.side === 'customer' ? -total_amount : total_amount
      if (bearer) bookPayment(call, bill, bearer, { money, account_id, reason })
      else bookMoney(call, bill, account_id, -total_amount, { party: 'expense', reason, date: add_time })
      call.about(expense.expense_sn)
      return done('添加成功', 1, { id: expense.id })
    },
  ),
}
