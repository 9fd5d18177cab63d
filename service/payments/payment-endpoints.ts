import { BILL_KINDS } from '@/contract/books'
import { FORM_PURPOSES, PAYABLE_KINDS, SETTLED_TYPE } from '@/contract/finance'
import { plainNumber, yuan } from '@/contract/money'
import type { PaymentRow, PurchasePayLogEntry } from '@/contract/payments'
import { askOfRequests } from '../approvals/orders'
import { decideForm, saveForm } from '../books/forms'
import { accountName } from '../books/money'
import { entriesOn, isPayment, orderKey } from '../books/settlement'
import { supplier } from '../books/sides'
import { partyNow } from '../books/tables/parties'
import { PaymentForms, type Settlement, type SettlementForm } from '../books/tables/settlement'
import { addOrEdit, bookingOnce, done, endpoint, rows } from '../core/endpoints'
import { id, oneOf, optional, price, refuse, required, text, whole } from '../core/fields'
import type { Records } from '../core/store'
import { PurchaseOrders } from '../purchasing/tables'
import {
  deciding,
  FORM_FILTERS,
  formDocument,
  askOfPaid,
  formFields,
  formPage,
  formRow,
  OPEN_FILTERS,
  openPage,
  reversing,
  SEEN,
  sentLines,
  settled,
  submitForm,
} from './forms'

const paymentRow = (records: Records, form: SettlementForm): PaymentRow => ({
  ...formRow('supplier', form),
  suppliers_id: form.party_id,
  suppliers_name: partyNow(records, 'supplier', form),
  bill_type: FORM_PURPOSES[form.purpose].code,
  order_info: form.lines.map((line) => ({
    ...formDocument(records, 'supplier', line),
    order_type: line.type,
    now_price_price: yuan(line.amount),
  })),
})

/** `earlier` are the entries before it: a form that stands there already is being reversed. */
function logEntry(records: Records, entry: Settlement, earlier: Settlement[]): PurchasePayLogEntry {
  const { bill_kind, bill_id, bill_sn, add_time } = entry
  const form = bill_kind === 'paymentForm' ? records.get(PaymentForms, bill_id) : undefined
  const reverses = form && earlier.some((each) => each.bill_kind === bill_kind && each.bill_id === bill_id)
  const means = [accountName(records, entry.account_id), form?.advance_price && '预付抵扣', form?.zekou_price && '折扣']
  return {
    id: entry.id,
    add_time,
    type: reverses ? '付款冲红' : BILL_KINDS[bill_kind].name,
    tatol_price: yuan(entry.amount),
    account_name: means.filter(Boolean).join('、') || '抵扣',
    bill_sn,
  }
}

export default {
  '/api/supplier_purchase/purchase_pay_list_new': endpoint(
    ['finance.read', 'purchasing.read'],
    { ...OPEN_FILTERS, suppliers_id: id('供货商') },
    (sent, { records }) => rows(openPage(records, supplier(sent.suppliers_id), sent).map((row) => ({ ...row, service_type: row.type }))),
  ),

  '/api/supplier_purchase/batch_confirm_pay': bookingOnce(
    'finance.write',
    addOrEdit('付款单'),
    {
      pay_form_id: id('付款单'),
      suppliers_id: id('供货商'),
      pay_list: settled,
      back_pay_list: settled,
      lease_list: settled,
      lease_deposit: settled,
      deposit_back: settled,
      repair_list: settled,
      take_list: settled,
      bill_type: oneOf([...Object.values(FORM_PURPOSES).map(({ code }) => code), ''], '付款类型'),
      pay_type: oneOf(['cash', 'transfer', 'draft', ''], '付款方式'),
      ...formFields('supplier'),
      auto_audit: whole(),
      asked_requests: optional(text('请款')),
    },
    ({ asked_requests, ...sent }, call) => {
      const lines = sentLines(call, 'supplier', sent, PAYABLE_KINDS)
      const purchases = lines.filter(({ type }) => type === SETTLED_TYPE.order).map(({ id }) => id)
      if (!sent.pay_form_id) askOfRequests(call.records, purchases, asked_requests)
      return submitForm(
        call,
        'supplier',
        { ...sent, party_id: sent.suppliers_id, pay_type: sent.pay_type || 'cash', lines },
        { form_id: sent.pay_form_id, unreviewed: sent.auto_audit },
      )
    },
  ),

  '/api/finance/pay_form_list': endpoint(
    ['finance.read', 'purchasing.read'],
    { ...FORM_FILTERS, suppliers_id: id() },
    (sent, { records }) => rows(formPage(records, supplier(sent.suppliers_id), sent).map((form) => paymentRow(records, form))),
  ),

  '/api/finance/pay_form_audit': deciding('supplier'),
  '/api/finance/rollback_pay_form': reversing('supplier'),

  /** Pays one order: a form of one line that needs no review, and can be reversed like any other. */
  '/api/supplier_purchase/confirm_pay': bookingOnce(
    'finance.write',
    '采购付款',
    {
      id: required(id('采购单'), '采购单'),
      cash_price: price('当前付款金额'),
      pay_name: text('付款方式'),
      advance_price: price('预付金额'),
      discount_price: price('折扣金额'),
      ...SEEN,
      asked_requests: optional(text('请款')),
    },
    ({ id: order_id, cash_price, pay_name, advance_price, discount_price, arrears_price, asked_requests }, call) => {
      const amount = cash_price + advance_price + discount_price || refuse('请输入付款金额')
      askOfRequests(call.records, [order_id], asked_requests)
      const form = saveForm(call, 'supplier', {
        party_id: 0,
        lines: [{ type: SETTLED_TYPE.order, id: order_id, amount }],
        purpose: 'debt',
        pay_type: pay_name === '现金' ? 'cash' : 'transfer',
        pay_name,
        total_pay_price: cash_price,
        advance_price,
        zekou: plainNumber((100 - (100 * discount_price) / amount).toFixed(2)),
        zekou_price: discount_price,
        note: '',
      })
      askOfPaid(call, 'supplier', form, arrears_price)
      decideForm(call, 'supplier', form.id, true)
      call.about(form.cash_sn)
      return done('付款成功')
    },
  ),

  /** All that was settled on one order, the newest first. */
  '/api/supplier_purchase/pay_log': endpoint(['finance.read', 'purchasing.read'], { id: id('采购单') }, (sent, { records }) => {
    const { paid_at_once, arrival_time, account_id, order_sn } = records.need(PurchaseOrders, sent.id)
    const entries = entriesOn(records, 'supplier', orderKey(sent)).filter(isPayment)
    const atArrival: PurchasePayLogEntry = {
      id: 0,
      add_time: arrival_time,
      type: '入库时付款',
      tatol_price: yuan(paid_at_once),
      account_name: accountName(records, account_id),
      bill_sn: order_sn,
    }
    const later = entries.map((entry, at) => logEntry(records, entry, entries.slice(0, at)))
    return rows([...(paid_at_once ? [atArrival] : []), ...later].reverse())
  }),
}
