// Receipt and payment forms: money from a customer or to a supplier, spread over open documents. Nothing is booked before
// finance has passed the form.
import type { Side } from '@/contract/books'
import { FORM_STATE, type FormState } from '@/contract/finance'
import { sumOf, yuan } from '@/contract/money'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import { nextNumber } from '../core/numbers'
import type { Records } from '../core/store'
import type { Bill } from './bills'
import { bookPayment } from './debts'
import { payLooseDebt, setOff } from './loose'
import { accountFor } from './money'
import { findDocument, holdDocument, openDocuments, settle, type SettledDocument } from './settlement'
import { SIDES, standingOf } from './sides'
import type { FormLine, SettlementForm } from './tables/settlement'
import { unbook } from './undo'

export type SentForm = Pick<SettlementForm, 'purpose' | 'pay_type' | 'pay_name' | 'note' | 'zekou' | 'zekou_price'> & {
  /** 0 takes the party of the first document */
  party_id: number
  lines: Omit<FormLine, 'order_sn'>[]
  /** undefined where the form says nothing of it */
  total_pay_price?: number
  advance_price?: number
}

export const formOf = (records: Records, side: Side, id: number): SettlementForm =>
  records.need(SIDES[side].Forms, id, `没有找到这张${SIDES[side].words.pay}单`)

const billOf = (side: Side, { id, cash_sn, party_name }: SettlementForm): Bill => ({
  kind: SIDES[side].form.kind,
  id,
  sn: cash_sn,
  party_name,
})

/** A line settles a part of what is open: a debt with an amount above 0, a credit with one below. */
const fits = (amount: number, { open }: SettledDocument) => amount * open > 0 && Math.abs(amount) <= Math.abs(open)

/** The lines with their documents' numbers, each checked against what is open. */
function checkedLines(records: Records, side: Side, sent: SentForm, form_id: number) {
  const { pay, paid, party } = SIDES[side].words
  // A line without an amount settles nothing, as long as it names a document.
  const chosen = sent.lines.filter((line) => line.amount || !findDocument(records, side, line))
  if (!chosen.length) return refuse(`请选择要${pay}的单据，并填写本次结算金额`)
  let { party_id } = sent
  const lines = chosen.map(({ type, id, amount }, at): FormLine => {
    const document = findDocument(records, side, { type, id }) ?? refuse(`没有找到要${pay}的单据`)
    party_id ||= document.party_id
    if (document.party_id !== party_id) refuse(`不能同时${paid}不同${party}的款`)
    if (document.form_id && document.form_id !== form_id) refuse(`${document.order_sn}已有待审核的${pay}单，请先到“${pay}单审核”处理`)
    if (chosen.findIndex((other) => other.type === type && other.id === id) !== at) refuse(`${document.order_sn}重复了`)
    if (!fits(amount, document)) refuse(`${document.order_sn}只差${yuan(Math.abs(document.open))}没有结算，本次不能超过它`)
    return { type, id, amount, order_sn: document.order_sn }
  })
  return { party_id, lines }
}

/** How the sum of the lines is met: by money, a discount, and what was paid in advance. */
function checkedAmounts(side: Side, sent: SentForm, total_price: number, advance: number) {
  const { words } = SIDES[side]
  const { zekou_price } = sent
  // A form of this purpose that says nothing of the advance takes all of it from there.
  const fromAdvance = sent.purpose === 'fromAdvance' && sent.advance_price === undefined
  const given = sent.total_pay_price ?? total_price - zekou_price - (sent.advance_price ?? 0)
  const [total_pay_price, advance_price] = fromAdvance ? [0, given] : [given, sent.advance_price ?? 0]
  if (total_pay_price < 0 || advance_price < 0 || zekou_price < 0) refuse('金额不能小于0')
  if (zekou_price > Math.max(0, total_price)) refuse('折扣不能超过结算金额')
  if (total_pay_price + advance_price + zekou_price < total_price) refuse(`${words.pay}金额少于结算的${yuan(total_price)}`)
  if (advance_price > advance) refuse(`${words.party}的${words.advance}余额只有${yuan(advance)}`)
  return { total_price, total_pay_price, advance_price, zekou_price }
}

/** Stores a new form, or one that waits or was refused anew, and holds its documents until finance has decided. */
export function saveForm(call: Booker, side: Side, sent: SentForm, id = 0): SettlementForm {
  const { records, account } = call
  const { Forms, words, form: own } = SIDES[side]
  const stored = id ? formOf(records, side, id) : undefined
  const waited = stored?.status === FORM_STATE.waits
  if (stored && !waited && stored.status !== FORM_STATE.refused) refuse(`${words.pay}单已经审核，不能修改`)
  const { party_id, lines } = checkedLines(records, side, sent, id)
  const party = standingOf(records, { side, id: party_id })
  const total_price = sumOf(lines, ({ amount }) => amount)
  const amounts = checkedAmounts(side, sent, total_price, party.advance)
  const { purpose, pay_type, pay_name, note, zekou } = sent
  // The account may have got another name since the form was written.
  const kept = stored?.pay_type === pay_type && stored.pay_name === pay_name ? stored.account_id : 0
  const choice = { id: kept, way: pay_type, name: pay_name }
  const account_id = amounts.total_pay_price ? accountFor(records, choice, `请选择${words.pay}账号`).id : 0

  const fields = { party_id, party_name: party.name, lines, purpose, pay_type, pay_name, account_id, note, zekou, ...amounts }
  const { user_id, user_name } = account
  // A refused one has let go of them.
  if (waited) for (const line of stored.lines) holdDocument(records, side, line, 0)
  const form = stored
    ? records.edit(Forms, id, { ...fields, status: FORM_STATE.waits, audit_note: stored.audit_note && '' })!
    : records.add(Forms, {
        ...fields,
        cash_sn: nextNumber(records, own.prefix),
        status: FORM_STATE.waits,
        user_id,
        user_name,
        add_time: clock.now(),
        audit_time: '',
      })
  for (const line of lines) holdDocument(records, side, line, form.id)
  // A changed form may have let go of a document.
  if (stored) setOff(call, { side, id: stored.party_id })
  return form
}

/** The debts of a form share its discount, to the fen. */
function withDiscount({ lines, zekou_price }: SettlementForm) {
  const debts = sumOf(lines, ({ amount }) => Math.max(0, amount))
  const letOff = (some: number) => (some ? Math.round((zekou_price * some) / debts) : 0)
  let upTo = 0
  return lines.map((line) => {
    const before = upTo
    upTo += Math.max(0, line.amount)
    return { ...line, let_off: letOff(upTo) - letOff(before) }
  })
}

function book(call: Booker, side: Side, form: SettlementForm) {
  const { party_id, account_id, total_price, total_pay_price, zekou_price, advance_price, note } = form
  const { words } = SIDES[side]
  const [bill, party] = [billOf(side, form), { side, id: party_id }]
  // Somebody else may have collected or paid the same debt since the form was written.
  const owed = Math.max(0, standingOf(call.records, party).loose + sumOf(openDocuments(call.records, party), ({ open }) => open))
  if (total_price > owed) refuse(`${words.party}的欠款现在只剩${yuan(owed)}，${form.cash_sn}要结算${yuan(total_price)}，请修改或拒绝它`)
  for (const { let_off, ...line } of withDiscount(form)) {
    const document = findDocument(call.records, side, line)!
    // A return may have been agreed to since the form was written.
    if (!fits(line.amount, document)) refuse(`${line.order_sn}只剩${yuan(document.open)}待结算，请先修改${words.pay}单`)
    settle(call, bill, document, { amount: line.amount, let_off, account_id })
  }
  if (advance_price > standingOf(call.records, party).advance) refuse(`${words.party}的${words.advance}余额不足`)
  // What was paid beyond the documents pays debt that stands on none, then waits for the next ones; what the money lacks is taken there.
  const beyond = total_pay_price + zekou_price - total_price
  const onLoose = Math.max(0, Math.min(beyond, standingOf(call.records, party).loose))
  payLooseDebt(call, party, bill, onLoose)
  const advance = beyond - onLoose
  bookPayment(call, bill, party, { money: total_pay_price, account_id, discount: zekou_price, advance, note })
}

export function decideForm(call: Booker, side: Side, id: number, passes: boolean, audit_note = '') {
  const { records } = call
  const { Forms, words } = SIDES[side]
  const form = formOf(records, side, id)
  if (form.status !== FORM_STATE.waits) refuse(`${words.pay}单${form.cash_sn}已经审核`)
  for (const line of form.lines) holdDocument(records, side, line, 0, passes ? 0 : id)
  if (passes) book(call, side, form)
  // Payments may have passed these documents over while the form held them.
  setOff(call, { side, id: form.party_id })
  const status: FormState = passes ? FORM_STATE.passed : FORM_STATE.refused
  records.change(Forms, id, { status, audit_note, audit_time: clock.now() })
}

/** Undoes a passed form, once. */
export function reverseForm(call: Booker, side: Side, id: number) {
  const { records } = call
  const { Forms, words } = SIDES[side]
  const form = formOf(records, side, id)
  if (form.status !== FORM_STATE.passed) refuse(`只有已通过的${words.pay}单可以冲红`)
  const bill = billOf(side, form)
  for (const line of form.lines) {
    const document = findDocument(records, side, line)
    // Once nothing stands on a document any more, it can be deleted or given to somebody else.
    if (document?.party_id !== form.party_id) return refuse(`${line.order_sn}已经变更，不能冲红`)
  }
  unbook(call, bill, `${words.pay}冲红`)
  records.change(Forms, id, { status: FORM_STATE.reversed })
  for (const line of form.lines) if (!findDocument(records, side, line)!.form_id) holdDocument(records, side, line, 0, id)
}
