import { BEARER, BEARERS, EXPENSE_LINE_FIELDS, EXPENSE_PAY_TYPES, type ExpenseLine, type ExpenseRecord } from '@/contract/expenses'
import type { Side } from '@/contract/books'
import { wayOfClassicCode } from '@/contract/finance'
import { money as shown, sumOf, toFen, yuan } from '@/contract/money'
import type { Bill } from '../books/bills'
import { bookPayment, type Payment } from '../books/debts'
import { advanceLeft } from '../books/forms'
import { accountFor, accountName, bookMoney } from '../books/money'
import { customer, type Party, SIDES, standingOf, supplier } from '../books/sides'
import { debtOf } from '../books/standing'
import { PayAccounts } from '../books/tables/money'
import { type Booker, done, endpoint, rows, writingOnce } from '../core/endpoints'
import {
  askFirst,
  dayAndTime,
  id,
  ignored,
  money,
  oneOf,
  optional,
  records as listOf,
  refuse,
  required,
  text,
  type Values,
} from '../core/fields'
import { nextNumber } from '../core/numbers'
import { paging } from '../core/paging'
import type { Records } from '../core/store'
import { Agents, ExpenseCategories } from '../finance/tables'
import { Departments } from '../staff/tables'
import { Expenses } from './tables'

/** What the form shows of whoever bears it, and what was agreed to. */
const SEEN = { arrears_price: optional(text('欠款')), advance_price: optional(text('预收')), surplus_price: optional(text('多出的金额')) }

const codes = <V extends string>(choices: readonly { value: V }[]) => choices.map(({ value }) => value)

function readLine(records: Records, line: ExpenseLine, at: number) {
  const { id: cate_id, cate_name } = records.need(ExpenseCategories, id('费用类别')(line.id, 'id'), `请选择第${at + 1}项的费用类别`)
  const amount = money('金额')(line.piece, 'piece')
  return amount > 0 ? { cate_id, cate_name, amount, note: line.model } : refuse(`第${at + 1}项的金额必须大于0`)
}

/** What of an expense is theirs already: money of a customer that goes back to him, or what the supplier would be paid anyway. */
const covering = (side: Side, arrears: number, advance: number) =>
  side === 'customer' ? Math.max(0, -arrears) + advance : Math.max(0, arrears)

/** What he has paid too much goes back first, then what was filed as paid ahead. The rest he owes. */
function payBack(call: Booker, bill: Bill, party: Party, { money, ...payment }: Payment) {
  const { left } = advanceLeft(call.records, party)
  const used = Math.min(left, Math.max(0, money + Math.min(0, debtOf(call.records, party))))
  bookPayment(call, bill, party, { ...payment, money: -money, advance: -used })
}

/** An expense is final, and 15,000 is soon typed for 1,500. Whoever pays back what a colleague has paid back since is asked too. */
function askOfMore(records: Records, party: Party, amount: number, seen: Values<typeof SEEN>) {
  const { name } = standingOf(records, party)
  const { left: advance, told } = advanceLeft(records, party)
  const [arrears, read] = [debtOf(records, party), toFen(seen.arrears_price)]
  const covered = covering(party.side, arrears, advance)
  const surplus = Math.max(0, amount - covered)
  const now = { arrears_price: yuan(arrears), advance_price: yuan(advance), surplus_price: yuan(surplus) }
  if (!surplus || seen.surplus_price === now.surplus_price || !(covered || covering(party.side, read, toFen(seen.advance_price)))) return
  const isCustomer = party.side === 'customer'
  const [theirs, debt] = isCustomer ? [`${name}的余款${advance || told ? '和预收款共' : '是'}`, '欠款'] : [`应付${name}的是`, '余款']
  const rest = `多出的${shown(yuan(surplus))}记为${SIDES[party.side].words.party}的${debt}`
  askFirst(
    `${theirs}${shown(yuan(covered))}${isCustomer ? told : ''}。这次付出${shown(yuan(amount))}，${rest}，登记后不能撤销。仍要登记吗？`,
    now,
  )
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
      ...SEEN,
    },
    ({ add_time, depart_id, marke, agent, pay_type, pay_id, pay_name, info_list, undertaker_type, undertaker_id, ...seen }, call) => {
      const { records } = call
      const lines = info_list.map((line, at) => readLine(records, line, at))
      const total_amount = sumOf(lines, ({ amount }) => amount)
      const way = wayOfClassicCode(pay_type)
      // By its name, since an id also lets an account through that was switched off.
      const name = way === 'bank' ? accountName(records, pay_id) || pay_name : ''
      const account_id = accountFor(records, { way, name }, '请选择付款账号').id
      const bearer = undertaker_type === BEARER.own ? undefined : (undertaker_type === BEARER.customer ? customer : supplier)(undertaker_id)
      const party_name = bearer && standingOf(records, bearer).name
      if (bearer) askOfMore(records, bearer, total_amount, seen)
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
      if (bearer?.side === 'customer') payBack(call, bill, bearer, { money: total_amount, account_id, reason })
      else if (bearer) bookPayment(call, bill, bearer, { money: total_amount, account_id, reason })
      else bookMoney(call, bill, account_id, -total_amount, { party: 'expense', reason, date: add_time })
      call.about(expense.expense_sn)
      return done('添加成功', 1, { id: expense.id })
    },
  ),
}
