// What differs between the screens for receipts and those for payments: whom they ask for, and their requests.
import { paths as customersPaths } from '@/app/areas/customers/paths'
import { paths as salesPaths } from '@/app/areas/sales-orders/paths'
import { paths as suppliersPaths } from '@/app/areas/suppliers/paths'
import type { Filter, RecordFilter } from '@/app/controls/filter-list/filters'
import { byCustomer, byStaff, bySupplier } from '@/app/pickers/filter-list/records'
import { amountsOf, plain, type Sums } from '@/app/pickers/settlement/amounts'
import { openAsRead, type PayRow, settledLists, type Settlement, type Side, sumsOf } from '@/app/pickers/settlement/settlement'
import { navigateTo } from '@/app/platform/page-stack'
import { askService } from '@/app/shell/request'
import { type ReplyEnvelope, rowsOf } from '@/contract/envelope'
import { FORM_STATE, PAYABLE_KINDS } from '@/contract/finance'
import { money, sumOf, toFen, yuan } from '@/contract/money'
import type { FormRow, ListedDocument, PayFormLine, ReceiptFormLine } from '@/contract/payments'
import { CASH_WAYS, SETTLED_KINDS } from '@/contract/sales-orders'
import { paths } from '../paths'

type Id = string | number

/** A form with its documents. */
export type WholeForm = FormRow & { order_info: (ReceiptFormLine | PayFormLine)[] }

/** A form of either side in its review list. Payment forms come with their documents. */
export type ListedForm = FormRow & { party_id: number; party_name: string; order_info?: PayFormLine[]; show?: boolean }

interface FormSide {
  title: string
  /** whose documents are settled, further filters for them, and whose forms are reviewed */
  party: RecordFilter
  filters: Filter[]
  reviewed: RecordFilter
  kinds: Record<number, { name: string }>
  /** the caption of a form's money */
  paid: string
  documents(fields: Record<string, Id>): Promise<ReplyEnvelope<ListedDocument[]>>
  /** shows what was settled on an order so far */
  openSettled(order: { id: number }): unknown
  /** opens the payment outside any document, which alone settles an opening debt */
  openPlain(party_id: Id): unknown
  /** `id` names a waiting form that this one replaces */
  save(rows: PayRow[], form: Settlement, party_id: Id, id?: Id): Promise<ReplyEnvelope>
  forms(fields: Record<string, Id>): Promise<ReplyEnvelope<ListedForm[]>>
  /** for the row of a form that came without its documents */
  whole?(id: number): Promise<ReplyEnvelope<WholeForm>>
  audit: '/api/order/cash_form_audit' | '/api/finance/pay_form_audit'
  rollback: '/api/order/rollback_cash_form' | '/api/finance/rollback_pay_form'
}

/** The documents of a stored form, to be corrected. Others may have settled a part of them since. */
export const rowsIn = ({ order_info }: WholeForm): PayRow[] =>
  order_info.map((line) => {
    const written = 'now_cash' in line ? line.now_cash : line.now_price_price
    const isLess = toFen(line.arrears_price) < toFen(written)
    return { ...line, isShow: true, checkout_price: isLess ? line.arrears_price : written }
  })

/** A document that was taken out of the form is still owed. */
export const formSums = (rows: PayRow[]): Sums => ({ ...sumsOf(rows), arrears: sumOf(rows, (row) => toFen(row.arrears_price)) })

/** The account that a form names, else its way; nothing where no money moves. */
export const wayOf = ({ total_pay_price, pay_name, pay_type }: FormRow) =>
  !!toFen(total_pay_price) && (pay_name || CASH_WAYS.find(({ receipt }) => receipt === pay_type)?.name)

/** Others may have refused it since, or paid a part of its documents: then it needs other money. */
export const formStanding = (form: WholeForm) =>
  [
    form.status === FORM_STATE.refused && ['已被拒绝', form.audit_note].filter(Boolean).join('：'),
    `单据现在还欠 ${money(yuan(sumsOf(rowsIn(form)).arrears))}`,
  ]
    .filter(Boolean)
    .join('。')

/** A stored form has said all of its amounts, as they are written in the form, and last its money, which has moved. */
export function settlementOf(form: WholeForm): Settlement {
  const { bill_type, pay_type, pay_name, note } = form
  const [money, discount, advance] = [form.total_pay_price, form.zekou_price, form.advance_price].map(toFen) as [number, number, number]
  const said = { ...(advance && { advance: plain(advance) }), ...(discount && { discount: plain(discount) }), money: plain(money) }
  return { bill_type, pay_type, pay_name, note, said, no_audit: false }
}

function sharedFields(rows: PayRow[], { bill_type, pay_type, pay_name, note, said }: Settlement) {
  const { sum } = sumsOf(rows)
  const { pre_pay_money: _, unsaid: _unsaid, ...amounts } = amountsOf(said, sum)
  return { pay_name, pay_type, note, total_price: yuan(sum), bill_type, ...amounts, arrears_price: openAsRead(rows) }
}

export const FORM_SIDES: Record<Side, FormSide> = {
  customer: {
    title: '客户收款',
    party: byCustomer({ required: '请先选择客户', balance: '应收结余' }),
    filters: [byStaff({ field: 'salesman_id', caption: '业务员' })],
    reviewed: byCustomer({ balance: '应收结余' }),
    kinds: SETTLED_KINDS,
    paid: '本次收款',
    documents: (fields) => askService('/api/order/offline_pay_list', fields),
    openSettled: ({ id }) => navigateTo(salesPaths.details, { order_information_index: id }),
    openPlain: (customer_id) => navigateTo(customersPaths.payment, { customer_id }),
    save: (rows, form, customer_id, id = '') =>
      askService('/api/order/add_edit_cash_form', {
        ...settledLists(rows, SETTLED_KINDS),
        customer_id,
        ...sharedFields(rows, form),
        id,
        no_audit: Number(form.no_audit),
      }),
    async forms(fields) {
      const reply = await askService('/api/order/cash_form_list', fields)
      return { ...reply, data: rowsOf(reply).map((form) => ({ ...form, party_id: form.customer_id, party_name: form.contacts })) }
    },
    whole: (id) => askService('/api/order/cash_form_info', { id }),
    audit: '/api/order/cash_form_audit',
    rollback: '/api/order/rollback_cash_form',
  },
  supplier: {
    title: '供货商付款',
    party: bySupplier({ required: '请先选择供货商', balance: '应付结余' }),
    filters: [],
    reviewed: bySupplier(),
    kinds: PAYABLE_KINDS,
    paid: '实付款',
    async documents(fields) {
      const reply = await askService('/api/supplier_purchase/purchase_pay_list_new', fields)
      return { ...reply, data: rowsOf(reply).map((row) => ({ ...row, type: row.service_type })) }
    },
    openSettled: ({ id }) => navigateTo(paths.payLog, { order_information_index: id }),
    openPlain: (red_envelope_id) => navigateTo(suppliersPaths.payment, { red_envelope_id }),
    save: (rows, form, suppliers_id, pay_form_id = '') =>
      askService('/api/supplier_purchase/batch_confirm_pay', {
        ...settledLists(rows, PAYABLE_KINDS),
        suppliers_id,
        ...sharedFields(rows, form),
        pay_form_id,
        auto_audit: Number(form.no_audit),
      }),
    async forms(fields) {
      const reply = await askService('/api/finance/pay_form_list', fields)
      return { ...reply, data: rowsOf(reply).map((form) => ({ ...form, party_id: form.suppliers_id, party_name: form.suppliers_name })) }
    },
    audit: '/api/finance/pay_form_audit',
    rollback: '/api/finance/rollback_pay_form',
  },
}
