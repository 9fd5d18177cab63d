import { INVOICE_KINDS, INVOICE_SIDE, type InvoiceEntry, type InvoiceOrder } from '@/contract/invoices'
import { readNumber, yuan } from '@/contract/money'
import type { Settling } from '../books/settlement'
import { customerNow, supplierNow } from '../books/tables/parties'
import { done, endpoint, rows, writing, writingOnce, type WritingCall } from '../core/endpoints'
import { day, dayAndTime, id, oneOf, price, refuse, required, text, type Values, whole } from '../core/fields'
import { paging } from '../core/paging'
import { PurchaseOrders } from '../purchasing/tables'
import { RepairOrders } from '../repairs/tables'
import { SalesOrders } from '../sales-orders/tables'
import { BOUGHT, dueOf, invoicedOf, invoiceRows, ordersByKind, purchasesToInvoice, salesToInvoice, SOLD } from './orders'
import { type Invoice, Invoices } from './tables'

const signer = { signed: required(text('签收人', { max: 50 }), '签收人'), signer_information: text('签收人信息') }
const entry = {
  add_time: required(day('日期'), '日期'),
  ...signer,
  invoice_sn: required(text('票号', { max: 50 }), '票号'),
  attached_nb: whole('份数'),
  attached_nbs: whole('清单份数'),
  order_amount: price('订单金额'),
  type: oneOf(['1', '2'], '发票类型'),
  tax_rate: text('税率', { max: 10 }),
  remark: text('备注'),
  bill_tile_marke: text('眉头备注'),
  bill_marke: text('固定备注'),
}

/** Without an amount of its own, the invoice is for all that the order has none for yet. */
function record(
  call: WritingCall,
  order: Settling & { id: number; order_sn: string },
  of: Pick<Invoice, 'side' | 'order_id' | 'repair_id' | 'party_id' | 'party_name'>,
  sent: Values<typeof entry>,
) {
  const tax_rate = sent.tax_rate.replace(/[%％]$/, '')
  const rate = readNumber(tax_rate || 0) ?? -1
  if (rate < 0 || rate > 100) refuse('税率应在0到100之间')
  if (sent.attached_nb < 0 || sent.attached_nbs < 0) refuse('份数不能小于0')
  const rest = dueOf(order) - invoicedOf(call.records, of.side, [order], of.repair_id ? 'repair_id' : 'order_id')(order)
  if (rest <= 0) refuse('该订单的发票已经登记齐了')
  if (sent.order_amount > rest) refuse(`该订单最多还能登记${yuan(rest)}元的发票`)
  const order_amount = sent.order_amount || rest
  call.records.add(Invoices, { ...sent, tax_rate, order_amount, ...of, order_sn: order.order_sn, signed_time: '' })
  call.about(order.order_sn)
  return done(of.side === INVOICE_SIDE.issued ? '开票成功' : '收票成功', 0)
}

const NOT_PASSED = '订单不存在或还未通过审核'
const searched = { page: paging(), key: text() }

export default {
  '/api/finance/open_invoice_list': endpoint('finance.read', searched, ({ key, page }, { records }) =>
    rows(salesToInvoice(records, key, page)),
  ),
  '/api/finance/receivable_invoice_list': endpoint('finance.read', searched, ({ key, page }, { records }) =>
    rows(purchasesToInvoice(records, key, page)),
  ),

  '/api/finance/open_invoice': writingOnce(
    'finance.write',
    '开票',
    { offline_order_id: id(), repair_order_id: id(), ...entry },
    ({ offline_order_id, repair_order_id: repair_id, ...sent }, call) => {
      const order = repair_id
        ? call.records.first(RepairOrders, { id: repair_id, ...SOLD })
        : call.records.first(SalesOrders, { id: offline_order_id, ...SOLD })
      if (!order) return refuse(NOT_PASSED)
      const party = { party_id: order.customer_id, party_name: customerNow(call.records, order) }
      return record(call, order, { side: INVOICE_SIDE.issued, order_id: repair_id ? 0 : order.id, repair_id, ...party }, sent)
    },
  ),

  '/api/finance/receivable_invoice': writingOnce(
    'finance.write',
    '收票',
    { purchase_order_id: id(), ...entry },
    ({ purchase_order_id, ...sent }, call) => {
      const order = call.records.first(PurchaseOrders, { id: purchase_order_id, ...BOUGHT }) ?? refuse(NOT_PASSED)
      const party = { party_id: order.suppliers_id, party_name: supplierNow(call.records, order) }
      return record(call, order, { side: INVOICE_SIDE.received, order_id: order.id, ...party }, sent)
    },
  ),

  /** With `type` the issued or the received invoices; without, sales orders by `inv_type`. */
  '/api/finance/invoice_list': endpoint(
    'finance.read',
    { type: whole(), inv_type: text(), page: paging() },
    ({ type, inv_type, page }, { records }) => {
      const kinds = INVOICE_KINDS.filter((kind) => !inv_type || kind.inv_type === inv_type)
      return rows<InvoiceEntry | InvoiceOrder>(
        type ? invoiceRows(records, type === INVOICE_SIDE.issued ? type : INVOICE_SIDE.received, page) : ordersByKind(records, kinds, page),
      )
    },
  ),

  '/api/finance/invoice_update': writing(
    'finance.write',
    '修改发票签收信息',
    { invoice_id: id(), ...signer, signed_time: dayAndTime('签收日期') },
    ({ invoice_id, ...sent }, call) => {
      call.about(call.records.need(Invoices, invoice_id).invoice_sn)
      call.records.change(Invoices, invoice_id, sent)
      return done('修改成功', 0)
    },
  ),
}
