// What the endpoints of receipt and payment forms share. The rules and bookings are those of books/forms.ts.
import type { Side } from '@/contract/books'
import { FORM_STATE, purposeOf, SETTLED_TYPE } from '@/contract/finance'
import { INVOICE_SIDE } from '@/contract/invoices'
import { money as shown, sumOf, toFen, yuan } from '@/contract/money'
import type { FormDocument, FormRow, ListedDocument } from '@/contract/payments'
import { askOfSurplus, decideForm, formOf, reverseForm, saveForm, type SentForm, whyClosed } from '../books/forms'
import { type DocumentKey, findDocument, openDocuments, openRows, orderNumbered } from '../books/settlement'
import { type Party, SIDES } from '../books/sides'
import type { FormLine, SettlementForm } from '../books/tables/settlement'
import { Contracts } from '../contracts/tables'
import { days, done, writing, type WritingCall } from '../core/endpoints'
import {
  agreedTo,
  askFirst,
  type Field,
  id,
  ids,
  money,
  oneOf,
  optional,
  records as listOf,
  refuse,
  required,
  text,
  type Values,
} from '../core/fields'
import { findInTurn, paging } from '../core/paging'
import { idsIn } from '../core/references'
import { revisionOf } from '../core/revisions'
import { demand } from '../core/rights'
import type { Records } from '../core/store'
import { Invoices } from '../invoices/tables'

/** What one customer or supplier has open between two days; without one there is nothing to list. */
export const openBetween = (records: Records, party: Party, types: number[], from: string, to: string, limit?: number) =>
  party.id ? openDocuments(records, party, types, { add_time: days(from, to), limit }) : []

/** Only orders and repairs have invoices. */
function invoiceNumber(records: Records, side: Side, { type, id }: DocumentKey) {
  const order = { [SETTLED_TYPE.order]: { order_id: id }, [SETTLED_TYPE.repairOrder]: { repair_id: id } }[type]
  const issued = side === 'customer' ? INVOICE_SIDE.issued : INVOICE_SIDE.received
  return (order && records.first(Invoices, { side: issued, ...order })?.invoice_sn) ?? ''
}

/** A sales order names its contracts by their ids, a purchase by what is written on them. */
const contractNumbers = (records: Records, side: Side, contract_sn: string) =>
  side === 'supplier' || !contract_sn
    ? contract_sn
    : records
        .find(Contracts, { where: { id: idsIn(contract_sn) }, order: ['id'] })
        .map((contract) => contract.contract_sn)
        .join('、')

export const OPEN_FILTERS = { page: paging(), start: text(), end: text(), type: ids() }

export const openPage = (
  records: Records,
  party: Party,
  { page, start, end, type, salesman_id }: Values<typeof OPEN_FILTERS> & { salesman_id?: string },
): ListedDocument[] => {
  // A document names its salesmen in a comma list, which no index reads.
  const documents = openBetween(records, party, type, start, end, salesman_id ? undefined : page.offset + page.limit)
    .filter((each) => !salesman_id || String(each.salesman_id).split(',').includes(salesman_id))
    .slice(page.offset, page.offset + page.limit)
  return openRows(records, party.side, documents).map((row) => ({
    ...row,
    contract_sn: contractNumbers(records, party.side, row.contract_sn),
    ticket_number: invoiceNumber(records, party.side, row),
  }))
}

/** Undefined where nothing was typed. */
const typedMoney =
  (label: string): Field<number | undefined> =>
  (value, name) =>
    text(label)(value, name) ? money(label)(value, name) : undefined

/** What the documents had open when the page was read. */
export const SEEN = { arrears_price: optional(text('待结算金额')) }

/** What whoever passes forms has agreed to where their documents need less by now. */
const SURPLUS = { surplus_price: agreedTo(text('多出的金额')) }

/** The fields that both forms name alike. */
export function formFields(side: Side) {
  const { pay, advance } = SIDES[side].words
  return {
    pay_name: text(`${pay}账号`),
    total_pay_price: typedMoney(`${pay}金额`),
    advance_price: typedMoney(`${advance}金额`),
    zekou: text('折扣'),
    zekou_price: money('折扣金额'),
    note: text('备注'),
    ...SEEN,
    ...SURPLUS,
  }
}

/** The documents of one kind, each with its amount. */
export const settled = optional(listOf(['id', 'amount'], '结算单据'))

const NO_SUCH_ORDER = '没有这张订单，请填订单号，如 XS20261227-0009'

/** The lists of all kinds as one. A cleared amount counts 0. An order that is typed by hand may be named by its number. */
export const sentLines = <Key extends string>(
  { records }: WritingCall,
  side: Side,
  sent: Record<NoInfer<Key>, ReturnType<typeof settled>>,
  kinds: Record<number, { list: Key }>,
) =>
  Object.entries(kinds).flatMap(([type, { list }]) =>
    (sent[list] ?? []).map((line) => ({
      type: Number(type),
      id: Number(line.id) || (orderNumbered(records, side, line.id) ?? refuse(NO_SUCH_ORDER)).id,
      amount: toFen(line.amount),
    })),
  )

/** Whoever pays a part of documents is asked first where a colleague has paid one meanwhile. */
export function askOfPaid({ records }: WritingCall, side: Side, { lines, total_pay_price }: SettlementForm, seen?: string) {
  const { pay, paid } = SIDES[side].words
  const arrears_price = yuan(sumOf(lines, (line) => findDocument(records, side, line)!.open))
  if (seen === undefined || seen === arrears_price) return
  const told = `单据现在还欠${shown(arrears_price)}，同事可能刚刚${paid}过`
  askFirst(`${told}。仍要${pay}${shown(yuan(total_pay_price))}吗？`, { arrears_price })
}

/** Stores a form as it was sent; one that skips the review is booked with it. */
export function submitForm(
  call: WritingCall,
  side: Side,
  {
    bill_type,
    arrears_price,
    surplus_price,
    ...sent
  }: Omit<SentForm, 'purpose'> & Values<typeof SEEN> & Values<typeof SURPLUS> & { bill_type: string },
  { form_id, unreviewed }: { form_id: number; unreviewed: number },
) {
  if (unreviewed) {
    demand(call, 'finance.review')
    demand(call, 'finance.write')
  }
  const form = saveForm(call, side, { ...sent, purpose: purposeOf(bill_type) }, form_id)
  if (!form_id) askOfPaid(call, side, form, arrears_price)
  if (unreviewed) {
    // A form that is corrected may have waited.
    askOfSurplus(call.records, side, [form.id], surplus_price)
    decideForm(call, side, form.id, true)
  }
  call.about(form.cash_sn)
  const { pay } = SIDES[side].words
  return done(unreviewed ? `${pay}成功` : `${pay}单已提交，等待审核`, 1, { id: form.id })
}

export const FORM_FILTERS = { page: paging(), start_time: text(), end_time: text(), status: oneOf(['', '0', '1', '-1', '-2']) }

/** With the party's id 0, the forms of everybody on the side. */
export const formPage = (records: Records, party: Party, { page, start_time, end_time, status }: Values<typeof FORM_FILTERS>) =>
  findInTurn(
    records,
    SIDES[party.side].Forms,
    // What waits stands first.
    (status ? [Number(status)] : [FORM_STATE.waits, { not: FORM_STATE.waits }]).map((state) => ({
      party_id: party.id || undefined,
      status: state,
      add_time: days(start_time, end_time),
    })),
    { order: ['-add_time', '-id'], ...page },
  )

export function formRow(side: Side, form: SettlementForm): Omit<FormRow, 'bill_type'> {
  const { lines, party_id: _id, party_name: _name, ...row } = form
  return {
    ...row,
    total_price: yuan(sumOf(lines, ({ amount }) => amount)),
    total_pay_price: yuan(form.total_pay_price),
    zekou_price: yuan(form.zekou_price),
    advance_price: yuan(form.advance_price),
    closed: whyClosed(side, form),
    revision: revisionOf(SIDES[side].Forms, form),
  }
}

/** The document of a refused or reversed form may be gone. */
export function formDocument(records: Records, side: Side, { amount: _, ...line }: FormLine): FormDocument {
  const { order_amount = 0, settled: paid = 0, returned = 0, asked = 0 } = findDocument(records, side, line) ?? {}
  return { ...line, order_amount: yuan(order_amount), cash_price: yuan(paid), back_price: yuan(returned), arrears_price: yuan(asked) }
}

const nameOf = (side: Side) => `${SIDES[side].words.pay}单`

/** Several forms are decided together or not at all. */
export const deciding = (side: Side) =>
  writing(
    'finance.review',
    ({ status }) => (status === '1' ? '审核' : '拒绝') + nameOf(side),
    {
      id: required(ids(nameOf(side)), nameOf(side)),
      status: oneOf(['1', '-1'], '审核结果'),
      note: text('拒绝原因'),
      ...SURPLUS,
    },
    (sent, call) => {
      if (sent.status === '1') askOfSurplus(call.records, side, sent.id, sent.surplus_price)
      for (const form_id of sent.id) decideForm(call, side, form_id, sent.status === '1', sent.note)
      call.about(sent.id.map((form_id) => formOf(call.records, side, form_id).cash_sn).join(','))
      return done(sent.status === '1' ? '审核通过' : '已拒绝')
    },
  )

export const reversing = (side: Side) =>
  writing('finance.review', `冲红${nameOf(side)}`, { id: id(nameOf(side)) }, (sent, call) => {
    reverseForm(call, side, sent.id)
    call.about(formOf(call.records, side, sent.id).cash_sn)
    return done('冲红成功')
  })
