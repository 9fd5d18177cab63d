import { creditLimit } from '@/contract/credit'
import { FORM_PURPOSES, SETTLED_TYPE } from '@/contract/finance'
import { yuan } from '@/contract/money'
import type { OverdueReceivable, ReceiptFormLine, ReceiptRow } from '@/contract/payments'
import { RECEIPT_KINDS, SETTLED_KINDS } from '@/contract/sales-orders'
import { formOf } from '../books/forms'
import { overdueDebts } from '../books/overdue'
import { findDocument, formTold, openRows, partyOf, type SettledDocument } from '../books/settlement'
import { customer } from '../books/sides'
import { debtOf } from '../books/standing'
import { Customers, partyNow } from '../books/tables/parties'
import type { SettlementForm } from '../books/tables/settlement'
import { addOrEdit, bookingOnce, endpoint, found, rows } from '../core/endpoints'
import { entryOf, id, oneOf, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import type { Records } from '../core/store'
import {
  deciding,
  FORM_FILTERS,
  formDocument,
  formFields,
  formPage,
  formRow,
  OPEN_FILTERS,
  openBetween,
  openPage,
  reversing,
  sentLines,
  settled,
  submitForm,
} from './forms'

/** The form that is filled in by hand names its way by a code of `PAY_WAYS`. */
const WAYS = { cash: 'cash', transfer: 'transfer', draft: 'draft', 1: 'cash', 3: 'transfer', 4: 'transfer', 5: 'transfer' } as const

/** The list of what is overdue numbers its kinds otherwise. */
const OVERDUE_KINDS = { 1: SETTLED_TYPE.order, 2: SETTLED_TYPE.onlineOrder, 3: SETTLED_TYPE.repairOrder }

const receiptRow = (records: Records, form: SettlementForm): ReceiptRow => ({
  ...formRow('customer', form),
  customer_id: form.party_id,
  contacts: partyNow(records, 'customer', form),
  bill_type: FORM_PURPOSES[form.purpose].receipt,
})

function overdueRow(records: Records, document: SettledDocument): OverdueReceivable {
  const { name, contacts, facility, facility_time, advance = 0 } = records.need(Customers, document.party_id)
  const limit = creditLimit(facility)
  const sur_price = limit === undefined ? '' : yuan(limit - debtOf(records, partyOf(document)))
  const row = openRows(records, 'customer', [document])[0]!
  const receipt = formTold(records, 'customer', document.form_id) ?? row.undone_form
  return { ...row, receipt, advance_price: yuan(advance), contacts: contacts || name, sur_price, facility_time }
}

export default {
  /** What a customer has open: orders and return bills. */
  '/api/order/get_pay_list': endpoint(
    ['sales.read', 'finance.read'],
    { customer_id: id(), start_time: text(), end_time: text() },
    ({ customer_id, start_time, end_time }, { records }) =>
      rows(
        openRows(
          records,
          'customer',
          openBetween(records, customer(customer_id), [SETTLED_TYPE.order, SETTLED_TYPE.returnBill], start_time, end_time),
        ),
      ),
  ),

  /** The same for finance: every kind of document, page by page. */
  '/api/order/offline_pay_list': endpoint(
    ['finance.read', 'sales.read'],
    { ...OPEN_FILTERS, customer_id: id('客户'), salesman_id: text() },
    (sent, { records }) => rows(openPage(records, customer(sent.customer_id), sent)),
  ),

  /** Debts whose last day has passed, the longest overdue first. */
  '/api/order/offline_over_pay_list': endpoint(
    ['finance.read', 'sales.read'],
    { page: paging(), type: entryOf(OVERDUE_KINDS, '单据类型'), customer_id: id('客户') },
    ({ page, type, customer_id }, { records }) => {
      const late = overdueDebts(records, customer_id, type ? [type] : Object.values(OVERDUE_KINDS), page)
      return rows(late.map((each) => overdueRow(records, findDocument(records, 'customer', each)!)))
    },
  ),

  '/api/order/add_edit_cash_form': bookingOnce(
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
      pay_type: entryOf(WAYS, '收款方式'),
      ...formFields('customer'),
      no_audit: whole(),
    },
    (sent, call) =>
      submitForm(
        call,
        'customer',
        { ...sent, party_id: sent.customer_id, pay_type: sent.pay_type ?? 'cash', lines: sentLines(call, 'customer', sent, SETTLED_KINDS) },
        { form_id: sent.id, unreviewed: sent.no_audit },
      ),
  ),

  '/api/order/cash_form_list': endpoint(['finance.read', 'sales.read'], { ...FORM_FILTERS, customer_id: id() }, (sent, { records }) =>
    rows(formPage(records, customer(sent.customer_id), sent).map((form) => receiptRow(records, form))),
  ),

  '/api/order/cash_form_info': endpoint(['finance.read', 'sales.read'], { id: id('收款单') }, (sent, { records }) => {
    const form = formOf(records, 'customer', sent.id)
    const order_info = form.lines.map((line): ReceiptFormLine => ({
      ...formDocument(records, 'customer', line),
      now_cash: yuan(line.amount),
    }))
    return found({ ...receiptRow(records, form), order_info })
  }),

  '/api/order/cash_form_audit': deciding('customer'),
  '/api/order/rollback_cash_form': reversing('customer'),
}
