import { FORM_PURPOSES, purposeOf, SETTLED_TYPE } from '@/contract/finance'
import { toFen, yuan } from '@/contract/money'
import { RECEIPT_KINDS, type ReceiptFormLine, type ReceiptRow, SETTLED_KINDS, type SettledType } from '@/contract/sales-orders'
import { addOrEdit, days, done, endpoint, found, rows, writing } from '../core/endpoints'
import { type Field, id, ids, money, oneOf, optional, records as listOf, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import { demand } from '../core/rights'
import type { Records } from '../core/store'
import { decideForm, formOf, reverseForm, saveForm } from '../finance/forms'
import { findDocument, openDocuments, openRow, type SettledDocument } from '../finance/settlement'
import { customer } from '../finance/sides'
import { ReceiptForms, type SettlementForm } from '../finance/tables'

const settled = optional(listOf(['id', 'amount'], '结算单据'))
const TYPES = Object.keys(SETTLED_KINDS).map(Number) as SettledType[]

/** Undefined where nothing was typed. */
const typedMoney =
  (label: string): Field<number | undefined> =>
  (value, name) =>
    text(label)(value, name) ? money(label)(value, name) : undefined

const within = (day: string, from: string, to: string) => (!from || day >= from) && (!to || day.slice(0, 10) <= to.slice(0, 10))

/** A list of one customer; without one there is nothing to list. */
const openOfCustomer = (records: Records, customer_id: number, types: number[]) =>
  customer_id ? openDocuments(records, customer(customer_id), types) : []

const documentRow = (records: Records, document: SettledDocument) => ({
  ...openRow(records, 'customer', document),
  type: document.type as SettledType,
})

const receiptRow = ({ lines: _, party_id, party_name, purpose, ...form }: SettlementForm): ReceiptRow => ({
  ...form,
  customer_id: party_id,
  contacts: party_name,
  bill_type: FORM_PURPOSES[purpose].receipt,
  total_price: yuan(form.total_price),
  total_pay_price: yuan(form.total_pay_price),
  zekou_price: yuan(form.zekou_price),
  advance_price: yuan(form.advance_price),
})

export default {
  /** What a customer has open: orders and return bills. */
  '/api/order/get_pay_list': endpoint(
    ['sales.read', 'finance.read'],
    { customer_id: id(), start_time: text(), end_time: text() },
    (sent, { records }) =>
      rows(
        openOfCustomer(records, sent.customer_id, [SETTLED_TYPE.order, SETTLED_TYPE.returnBill])
          .filter((each) => within(each.add_time, sent.start_time, sent.end_time))
          .map((each) => documentRow(records, each)),
      ),
  ),

  /** The same for finance: every kind of document, page by page, with terms and days overdue. */
  '/api/order/offline_pay_list': endpoint(
    ['finance.read', 'sales.read'],
    { page: paging(), start: text(), end: text(), customer_id: id('客户'), type: ids(), salesman_id: text() },
    ({ page, start, end, customer_id, type, salesman_id }, { records }) => {
      return rows(
        openOfCustomer(records, customer_id, type)
          .filter((each) => within(each.add_time, start, end))
          .filter((each) => !salesman_id || String(each.salesman_id).split(',').includes(salesman_id))
          .slice(page.offset, page.offset + page.limit)
          .map((each) => documentRow(records, each)),
      )
    },
  ),

  '/api/order/add_edit_cash_form': writing(
    ['finance.write', 'sales.write'],
    addOrEdit('收款单'),
    {
      id: id('收款单'),
      customer_id: id('客户'),
      pay_list: settled,
      back_list: settled,
      online_pay_list: settled,
      repair_list: settled,
      lease_list: settled,
      lease_deposit: settled,
      deposit_back: settled,
      bill_type: oneOf([...RECEIPT_KINDS, ''], '收款类型'),
      pay_type: oneOf(['cash', 'transfer', 'draft', ''], '收款方式'),
      pay_name: text('收款账户'),
      total_pay_price: typedMoney('收款金额'),
      advance_price: typedMoney('预收金额'),
      zekou: text('折扣'),
      zekou_price: money('折扣金额'),
      note: text('备注'),
      no_audit: whole(),
    },
    (sent, call) => {
      const lines = TYPES.flatMap((type) =>
        (sent[SETTLED_KINDS[type].list] ?? []).map((line) => ({ type, id: Number(line.id) || 0, amount: toFen(line.amount) })),
      )
      const { bill_type, pay_type, customer_id, id: receipt_id, no_audit, ...fields } = sent
      if (no_audit) {
        demand(call, 'finance.review')
        demand(call, 'finance.write')
      }
      const form = saveForm(
        call,
        'customer',
        { ...fields, party_id: customer_id, purpose: purposeOf(bill_type), pay_type: pay_type || 'cash', lines },
        receipt_id,
      )
      if (no_audit) decideForm(call, 'customer', form.id, true)
      call.about(form.cash_sn)
      return done(no_audit ? '收款成功' : '收款单已提交，等待审核', 1, { id: form.id })
    },
  ),

  '/api/order/cash_form_list': endpoint(
    ['finance.read', 'sales.read'],
    { page: paging(), start_time: text(), end_time: text(), customer_id: id(), status: oneOf(['', '0', '1', '-1', '-2']) },
    ({ page, start_time, end_time, customer_id, status }, { records }) => {
      const where = {
        party_id: customer_id || undefined,
        status: status ? Number(status) : undefined,
        add_time: days(start_time, end_time),
      }
      return rows(records.find(ReceiptForms, { where, ...page }).map(receiptRow))
    },
  ),

  '/api/order/cash_form_info': endpoint(['finance.read', 'sales.read'], { id: id('收款单') }, ({ id: form_id }, call) => {
    const form = formOf(call.records, 'customer', form_id)
    const order_info = form.lines.map(({ type, id: document_id, order_sn, amount }): ReceiptFormLine => {
      const document = findDocument(call.records, 'customer', { type, id: document_id })
      return {
        id: document_id,
        type: type as SettledType,
        order_sn,
        order_amount: yuan(document?.order_amount ?? 0),
        cash_price: yuan(document?.settled ?? 0),
        back_price: yuan(document?.returned ?? 0),
        arrears_price: yuan(document?.open ?? 0),
        now_cash: yuan(amount),
      }
    })
    return found({ ...receiptRow(form), order_info })
  }),

  '/api/order/cash_form_audit': writing(
    'finance.review',
    ({ status }) => (status === '1' ? '审核收款单' : '拒绝收款单'),
    { id: ids('收款单'), status: oneOf(['1', '-1'], '审核结果') },
    (sent, call) => {
      for (const form_id of sent.id) decideForm(call, 'customer', form_id, sent.status === '1')
      call.about(sent.id.map((form_id) => call.records.need(ReceiptForms, form_id).cash_sn).join(','))
      return done(sent.status === '1' ? '审核通过' : '已拒绝')
    },
  ),

  '/api/order/rollback_cash_form': writing('finance.review', '冲红收款单', { id: id('收款单') }, ({ id: form_id }, call) => {
    reverseForm(call, 'customer', form_id)
    call.about(call.records.need(ReceiptForms, form_id).cash_sn)
    return done('冲红成功')
  }),
}
