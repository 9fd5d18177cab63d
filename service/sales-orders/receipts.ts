// Receipt forms: money from a customer, spread over open documents. Nothing is booked before finance has passed the form.
import { yuan } from '@/contract/money'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import { nextNumber } from '../core/numbers'
import { justWritten } from '../core/repeats'
import type { Records } from '../core/store'
import { bookArrears } from '../customers/arrears'
import { Customers } from '../customers/tables'
import { accountNamed, bookMoney } from '../finance/money'
import { PayAccounts } from '../finance/tables'
import { settledKind } from './settlement'
import { type ReceiptForm, ReceiptForms, type ReceiptLine } from './tables'

export type SentReceipt = Pick<ReceiptForm, 'bill_type' | 'pay_type' | 'pay_name' | 'note' | 'zekou' | 'zekou_price'> & {
  customer_id: number
  lines: Pick<ReceiptLine, 'type' | 'id' | 'amount'>[]
  /** undefined where the form says nothing of it */
  total_pay_price?: number
  advance_price?: number
}

const accountOf = (records: Records, { pay_type, pay_name }: Pick<ReceiptForm, 'pay_type' | 'pay_name'>) => {
  if (pay_type === 'draft') return
  const cash = pay_type === 'cash' ? records.first(PayAccounts, { pay_type: 1 }, ['id']) : undefined
  return accountNamed(records, pay_name) ?? cash ?? refuse('请选择收款账户')
}

/** The lines with their documents' numbers, each checked against what is open. */
function checkedLines(call: Booker, sent: SentReceipt, receipt_id: number) {
  const chosen = sent.lines.filter(({ amount }) => amount)
  if (!chosen.length) return refuse('请选择要收款的单据，并填写本次结算金额')
  let { customer_id } = sent
  const lines = chosen.map(({ type, id, amount }, at): ReceiptLine => {
    const document = settledKind(type).find(call, id) ?? refuse('没有找到要收款的单据')
    customer_id ||= document.customer_id
    if (document.customer_id !== customer_id) refuse('不能同时收不同客户的款')
    if (document.receipt_id && document.receipt_id !== receipt_id) refuse(`${document.order_sn}已有待审核的收款单`)
    if (chosen.findIndex((other) => other.type === type && other.id === id) !== at) refuse(`${document.order_sn}重复了`)
    if (amount * document.open <= 0 || Math.abs(amount) > Math.abs(document.open))
      refuse(`${document.order_sn}待结算${yuan(document.open)}，本次结算金额不正确`)
    return { type, id, amount, order_sn: document.order_sn }
  })
  return { customer_id, lines }
}

/** Stores a new form, or a waiting one anew, and holds its documents until finance has decided. */
export function saveReceipt(call: Booker, sent: SentReceipt, id = 0): ReceiptForm {
  const { records, account } = call
  const stored = id ? (records.get(ReceiptForms, id) ?? refuse('没有找到这张收款单')) : undefined
  if (stored?.status) refuse('收款单已经审核，不能修改')
  const { customer_id, lines } = checkedLines(call, sent, id)
  const customer = records.get(Customers, customer_id) ?? refuse('客户不存在')
  const total_price = lines.reduce((sum, { amount }) => sum + amount, 0)
  const { zekou_price } = sent
  // A form of this kind that names no advance amount takes all of it from what was paid in advance.
  const fromAdvance = sent.bill_type === '预收冲应收' && !sent.advance_price
  const given = sent.total_pay_price ?? total_price - zekou_price - (sent.advance_price ?? 0)
  const [total_pay_price, advance_price] = fromAdvance ? [0, given] : [given, sent.advance_price ?? 0]
  if (total_pay_price < 0 || advance_price < 0 || zekou_price < 0) refuse('金额不能小于0')
  if (zekou_price > Math.max(0, total_price)) refuse('折扣不能超过结算金额')
  if (total_pay_price + advance_price + zekou_price < total_price) refuse(`收款金额少于结算的${yuan(total_price)}`)
  if (advance_price > customer.advance) refuse(`客户的预收余额只有${yuan(customer.advance)}`)
  if (total_pay_price) accountOf(records, sent)

  const fields = {
    customer_id,
    customer_name: customer.name,
    lines,
    bill_type: sent.bill_type,
    pay_type: sent.pay_type,
    pay_name: sent.pay_name,
    note: sent.note,
    zekou: sent.zekou,
    zekou_price,
    total_pay_price,
    total_price,
    advance_price,
  }
  const { user_id } = account
  if (!stored && justWritten(records, ReceiptForms, { customer_id, status: 1 }, { ...fields, user_id })) refuse('这笔收款刚刚已经入账')
  for (const line of stored?.lines ?? []) settledKind(line.type).hold(call, line.id, 0)
  const form = stored
    ? records.change(ReceiptForms, id, fields)!
    : records.add(ReceiptForms, {
        ...fields,
        cash_sn: nextNumber(records, 'SKD'),
        status: 0,
        user_id,
        user_name: account.user_name,
        add_time: clock.now(),
        audit_time: '',
      })
  for (const line of lines) settledKind(line.type).hold(call, line.id, form.id)
  return form
}

/** Books a form, or with -1 takes its bookings back. */
function book(call: Booker, form: ReceiptForm, sign: 1 | -1) {
  const { records } = call
  const { customer_id, total_price, total_pay_price, zekou_price, advance_price, cash_sn: bill_sn } = form
  const reason = sign > 0 ? '收款' : '收款冲红'
  for (const { type, id, amount } of form.lines) settledKind(type).settle(call, id, sign * amount)
  bookArrears(call, customer_id, -sign * (total_price - zekou_price), { reason, bill_sn, collected: 1 })
  bookArrears(call, customer_id, -sign * zekou_price, { reason: `${reason}折扣`, bill_sn, collected: 1 })
  const place = total_pay_price ? accountOf(records, form) : undefined
  if (place) bookMoney(call, place.id, sign * total_pay_price, { reason, bill_sn })
  // What was paid beyond the documents waits for the next ones.
  const surplus = total_pay_price + zekou_price + advance_price - total_price
  const advance = records.get(Customers, customer_id)!.advance + sign * (surplus - advance_price)
  if (advance < 0) refuse('客户的预收余额不足')
  records.change(Customers, customer_id, { advance })
}

const formIn = (records: Records, id: number, status: ReceiptForm['status']): ReceiptForm => {
  const form = records.get(ReceiptForms, id) ?? refuse('没有找到这张收款单')
  return form.status === status ? form : refuse(status ? '只有已通过的收款单可以冲红' : `收款单${form.cash_sn}已经审核`)
}

export function decideReceipt(call: Booker, id: number, passes: boolean) {
  const form = formIn(call.records, id, 0)
  for (const line of form.lines) settledKind(line.type).hold(call, line.id, 0)
  if (passes) book(call, form, 1)
  call.records.change(ReceiptForms, id, { status: passes ? 1 : -1, audit_time: clock.now() })
}

/** Undoes a passed form, once. */
export function reverseReceipt(call: Booker, id: number) {
  book(call, formIn(call.records, id, 1), -1)
  call.records.change(ReceiptForms, id, { status: -2 })
}
