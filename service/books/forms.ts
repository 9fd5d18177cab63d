// Receipt and payment forms: money from a customer or to a supplier, spread over open documents. Nothing is booked before
// finance has passed the form.
import type { Side } from '@/contract/books'
import { FORM_STATE, type FormState } from '@/contract/finance'
import { money as shown, sumOf, yuan } from '@/contract/money'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { askFirst, refuse } from '../core/fields'
import { nextNumber } from '../core/numbers'
import type { Records } from '../core/store'
import type { Bill } from './bills'
import { accountFor } from './money'
import { settleWith } from './payments'
import { findDocument, holdDocument } from './settlement'
import { type Party, SIDES, standingOf } from './sides'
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

/** Only a form that waits, or was refused, can be corrected. */
export const whyClosed = (side: Side, { status }: SettlementForm) =>
  status === FORM_STATE.waits || status === FORM_STATE.refused ? '' : `${SIDES[side].words.pay}单已经审核，不能修改`

/** Somebody may have been quicker than whoever decides about it. */
function waitingForm(records: Records, side: Side, id: number): SettlementForm {
  const form = formOf(records, side, id)
  return form.status === FORM_STATE.waits ? form : refuse(`${SIDES[side].words.pay}单${form.cash_sn}已经审核`)
}

const billOf = (side: Side, { id, cash_sn, party_name }: SettlementForm): Bill => ({
  kind: SIDES[side].form.kind,
  id,
  sn: cash_sn,
  party_name,
})

/** The lines with their documents' numbers, each checked against what is open. */
function checkedLines(records: Records, side: Side, sent: SentForm, form_id: number) {
  const { pay, paid, party } = SIDES[side].words
  // A line without an amount settles nothing, as long as it names a document. That of a stored form may have been settled since.
  const chosen = sent.lines.filter((line) => line.amount || form_id || !findDocument(records, side, line))
  // Its documents may all have gone since: then its money pays others.
  if (!chosen.length && !form_id) return refuse(`请选择要${pay}的单据，并填写本次结算金额`)
  let { party_id } = sent
  const lines = chosen.map(({ type, id, amount }, at): FormLine => {
    const document = findDocument(records, side, { type, id }) ?? refuse(`没有找到要${pay}的单据`)
    party_id ||= document.party_id
    if (document.party_id !== party_id) refuse(`不能同时${paid}不同${party}的款`)
    if (document.form_id && document.form_id !== form_id)
      refuse(`${document.order_sn}已有待审核的${pay}单${formOf(records, side, document.form_id).cash_sn}，请先到“${pay}单审核”处理`)
    if (chosen.findIndex((other) => other.type === type && other.id === id) !== at) refuse(`${document.order_sn}重复了`)
    if (amount < 0) refuse('本次结算金额不能小于0')
    // Its order may be under review again since it was written.
    const left = form_id ? document.asked : document.open
    if (amount > left) refuse(left ? `${document.order_sn}只差${yuan(left)}没有结算，本次不能超过它` : `${document.order_sn}已经结清`)
    return { type, id, amount, order_sn: document.order_sn }
  })
  return { party_id, lines }
}

type Met = Pick<SettlementForm, 'total_pay_price' | 'advance_price' | 'zekou_price'>

/** Nothing is let off that money covers, whatever the form says. */
const letOff = ({ total_pay_price, advance_price, zekou_price }: Met, settled: number) =>
  Math.min(zekou_price, Math.max(0, settled - total_pay_price - advance_price))

/** How the sum of the lines is met: by money, a discount, and what was paid in advance. */
function checkedAmounts(side: Side, sent: SentForm, total_price: number) {
  const { words } = SIDES[side]
  const { zekou_price } = sent
  // A form of this purpose that says nothing of the advance takes all of it from there.
  const fromAdvance = sent.purpose === 'fromAdvance' && sent.advance_price === undefined
  const given = sent.total_pay_price ?? total_price - zekou_price - (sent.advance_price ?? 0)
  const [total_pay_price, advance_price] = fromAdvance ? [0, given] : [given, sent.advance_price ?? 0]
  if (total_pay_price < 0 || advance_price < 0 || zekou_price < 0) refuse('金额不能小于0')
  if (total_price && zekou_price > total_price) refuse('折扣不能超过结算金额')
  if (total_pay_price + advance_price + zekou_price < total_price) refuse(`${words.pay}金额少于结算的${yuan(total_price)}`)
  const met = { total_pay_price, advance_price, zekou_price }
  return { ...met, total_price, zekou_price: letOff(met, total_price) }
}

/** What was paid in advance is used once: forms that wait have taken their part of it. `form_id` is one that does not count. */
export function advanceLeft(records: Records, { side, id: party_id }: Party, form_id = 0) {
  const forms = records.find(SIDES[side].Forms, { where: { party_id, status: FORM_STATE.waits } }).filter(({ id }) => id !== form_id)
  const taken = sumOf(forms, ({ advance_price }) => advance_price)
  const told = taken ? `，待审核的${SIDES[side].words.pay}单已经用了${yuan(taken)}` : ''
  return { left: Math.max(0, standingOf(records, { side, id: party_id }).advance - taken), told }
}

function refuseMoreThanAdvance(records: Records, party: Party, wanted: number, form_id: number) {
  if (!wanted) return
  const { words } = SIDES[party.side]
  const { left, told } = advanceLeft(records, party, form_id)
  if (wanted > left) refuse(`${words.party}的${words.advance}余额只有${yuan(left)}${told}`)
}

/** Stores a new form, or one that waits or was refused anew, and holds its documents until finance has decided. */
export function saveForm(call: Booker, side: Side, sent: SentForm, id = 0): SettlementForm {
  const { records, account } = call
  const { Forms, words, form: own } = SIDES[side]
  const stored = id ? formOf(records, side, id) : undefined
  const closed = stored && whyClosed(side, stored)
  if (closed) refuse(closed)
  const { party_id, lines } = checkedLines(records, side, sent, id)
  const party = standingOf(records, { side, id: party_id })
  const total_price = sumOf(lines, ({ amount }) => amount)
  const amounts = checkedAmounts(side, sent, total_price)
  refuseMoreThanAdvance(records, { side, id: party_id }, amounts.advance_price, id)
  const { purpose, pay_type, pay_name, note, zekou } = sent
  // The account may have got another name since the form was written.
  const kept = stored?.pay_type === pay_type && stored.pay_name === pay_name ? stored.account_id : 0
  const choice = { id: kept, way: pay_type, name: pay_name }
  const account_id = amounts.total_pay_price ? accountFor(records, choice, `请选择${words.pay}账号`).id : 0
  // Others may have settled since what its money was for: corrected or not, whoever passes it is asked.
  const gone = stored ? stored.total_price - planOf(records, side, stored).settled : 0
  const writtenFor = Math.min(total_price + gone, amounts.total_pay_price + amounts.advance_price)
  const settles = { ...amounts, total_price: Math.max(total_price, writtenFor) }

  const fields = { party_id, party_name: party.name, lines, purpose, pay_type, pay_name, account_id, note, zekou, ...settles }
  const { user_id, user_name } = account
  // A document that leaves the form tells of it no longer. Another form may hold what this one held before it was refused.
  for (const line of stored?.lines ?? []) {
    const { form_id, undone_form } = findDocument(records, side, line) ?? {}
    if (form_id === id || undone_form === id) holdDocument(records, side, line, 0)
  }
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
  return form
}

/**
 * What a form settles by now. Others may have paid its documents since it was written, or goods came back: its money moves all the same,
 * and the `surplus` pays other debts, or waits for the next ones.
 */
function planOf(records: Records, side: Side, form: SettlementForm) {
  const documents = form.lines.flatMap((line) => {
    const document = findDocument(records, side, line)
    return document?.party_id === form.party_id ? { ...document, open: Math.min(document.asked, line.amount) } : []
  })
  const settled = sumOf(documents, ({ open }) => open)
  const discount = letOff(form, settled)
  return { documents, settled, discount, surplus: form.total_pay_price + form.advance_price + discount - settled }
}

/**
 * The money of a form has moved, so passing books all of it. Where its documents need less by now than when it was written, whoever passes it
 * is asked first. A request without `seen` is booked as it comes.
 */
export function askOfSurplus(records: Records, side: Side, ids: number[], seen?: string) {
  const { words } = SIDES[side]
  const less = ids.flatMap((id) => {
    const form = waitingForm(records, side, id)
    const { settled, surplus: now } = planOf(records, side, form)
    const surplus = now - Math.max(0, form.total_pay_price + form.advance_price - form.total_price)
    return surplus ? { ...form, settled, surplus } : []
  })
  const surplus_price = yuan(sumOf(less, ({ surplus }) => surplus))
  if (seen === undefined || seen === surplus_price || !less[0]) return
  const told = less.map(({ cash_sn, settled, surplus, purpose }) => {
    const becomes = purpose === 'advance' ? `${words.advance}款` : '余款，有其他欠款时先抵欠款'
    return `${cash_sn}的单据现在只剩${shown(yuan(settled))}待${words.pay}，多${words.paid}的${shown(yuan(surplus))}记为${words.party}的${becomes}`
  })
  askFirst(`${told.join('。\n')}。仍要通过吗？`, { surplus_price })
}

function book(call: Booker, side: Side, form: SettlementForm) {
  const { party_id, account_id, total_pay_price, advance_price, purpose, note } = form
  const { documents, discount, surplus } = planOf(call.records, side, form)
  const advance = (purpose === 'advance' ? surplus : 0) - advance_price
  settleWith(call, billOf(side, form), { side, id: party_id }, { money: total_pay_price, account_id, discount, advance, note }, documents)
}

export function decideForm(call: Booker, side: Side, id: number, passes: boolean, audit_note = '') {
  const { records } = call
  const form = waitingForm(records, side, id)
  for (const line of form.lines) holdDocument(records, side, line, 0, passes ? 0 : id)
  if (passes) book(call, side, form)
  const status: FormState = passes ? FORM_STATE.passed : FORM_STATE.refused
  records.change(SIDES[side].Forms, id, { status, audit_note, audit_time: clock.now() })
}

/** Undoes a passed form, once. */
export function reverseForm(call: Booker, side: Side, id: number) {
  const { records } = call
  const { Forms, words } = SIDES[side]
  const form = formOf(records, side, id)
  if (form.status !== FORM_STATE.passed) refuse(`只有已通过的${words.pay}单可以冲红`)
  unbook(call, billOf(side, form), `${words.pay}冲红`)
  records.change(Forms, id, { status: FORM_STATE.reversed })
  for (const line of form.lines) {
    const document = findDocument(records, side, line)
    // It may be gone by now, or somebody else's, or on another form.
    if (document?.party_id === form.party_id && !document.form_id) holdDocument(records, side, line, 0, id)
  }
}
