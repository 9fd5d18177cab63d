// An expense as its form holds it.
import { type Check, filled } from '@/app/controls/form/checks'
import { type Choice, nameIn } from '@/app/controls/form/choices'
import { BEARER, BEARERS, EXPENSE_PAY_TYPES, PAID_BY_BANK } from '@/contract/expenses'
import { sumOf, toFen } from '@/contract/money'
import { writeList } from '@/contract/underscore-list'

export const blankLine = () => ({ id: '' as number | '', piece: '', model: '' })

export const blankExpense = () => ({
  add_time: '',
  depart_id: '' as number | '',
  marke: '',
  agent: '',
  agent_name: '',
  pay_type: '' as (typeof EXPENSE_PAY_TYPES)[number]['value'] | '',
  bank_id: '' as number | '',
  lines: [blankLine()],
  undertaker_type: BEARER.own as (typeof BEARERS)[number]['value'],
  undertaker_id: '',
  undertaker_name: '',
  /** how they stand, as their picker told it */
  undertaker_arrears: '',
  undertaker_advance: '',
})
type Expense = ReturnType<typeof blankExpense>

/** A line that was added and left alone does not count. */
export const begun = ({ lines }: Expense) => lines.filter((line) => Object.values(line).some(Boolean))

export const totalOf = ({ lines }: Expense) => sumOf(lines, ({ piece }) => toFen(piece))

export function checksOf(form: Expense): Check[] {
  const bearer = nameIn(BEARERS, form.undertaker_type)
  return [
    filled('开支时间', form.add_time),
    filled('部门', form.depart_id),
    filled('付款方式', form.pay_type),
    filled('付款账号', form.pay_type !== PAID_BY_BANK || form.bank_id),
    filled('费用类别', begun(form), '费用详情'),
    filled(bearer, form.undertaker_type === BEARER.own || form.undertaker_id, '费用承担对象'),
    filled('经办人', form.agent),
    ...begun(form).flatMap((line): Check[] => {
      const which = `第${form.lines.indexOf(line) + 1}项`
      return [
        ['', line.id, `请选择${which}的费用类别`],
        ['', toFen(line.piece) > 0, `${which}的金额必须大于0`],
      ]
    }),
  ]
}

export function requestOf(form: Expense, categories: readonly Choice[], banks: readonly Choice[]) {
  const { add_time, depart_id, marke, agent, pay_type, bank_id, undertaker_type, undertaker_id, undertaker_arrears, undertaker_advance } =
    form
  const byBank = pay_type === PAID_BY_BANK
  return {
    add_time,
    depart_id,
    marke,
    agent,
    pay_type,
    pay_id: byBank ? bank_id : '0',
    pay_name: byBank ? nameIn(banks, bank_id) : nameIn(EXPENSE_PAY_TYPES, pay_type),
    info_list: writeList(begun(form).map(({ id, piece, model }) => [id, nameIn(categories, id), piece, model])),
    total_amount: totalOf(form) / 100,
    undertaker_type,
    undertaker_id,
    ...(undertaker_id && { arrears_price: undertaker_arrears, advance_price: undertaker_advance }),
  }
}
