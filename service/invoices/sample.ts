// Invoices for the oldest orders; the first ones have been signed for.
import { yuan } from '@/contract/money'
import { ORDER_STATE } from '@/contract/sales-orders'
import type { Settling } from '../books/settlement'
import type { Sample } from '../core/sample'
import { PurchaseOrders } from '../purchasing/tables'
import { SalesOrders } from '../sales-orders/tables'
import { BOUGHT, dueOf } from './orders'
import { Invoices } from './tables'

export const needs = ['purchasing', 'sales-orders']

export function make(sample: Sample) {
  const { records } = sample
  const { ask } = sample.as('刘芳')
  const entry = (order: Settling & { add_time: string }, number: number) => ({
    add_time: order.add_time,
    invoice_sn: String(number),
    attached_nb: 1,
    attached_nbs: number % 2,
    order_amount: yuan(dueOf(order)),
    type: number % 2 ? '2' : '1',
    tax_rate: number % 2 ? '13' : '9',
    bill_tile_marke: number % 2 ? '增值税专用发票' : '增值税普通发票',
    bill_marke: '开票后不退不换',
  })

  const sold = records.find(SalesOrders, { where: { order_status: ORDER_STATE.done }, order: ['id'], limit: 4 })
  for (const [at, order] of sold.entries()) {
    const signer = { signed: order.contacts || order.customer_name, signer_information: order.mobile_phone || '店长' }
    ask('/api/finance/open_invoice', { ...entry(order, 40_318_826 + at), ...signer, offline_order_id: order.id })
    const { invoice_id } = records.first(Invoices, { order_id: order.id })!
    if (at < 2) ask('/api/finance/invoice_update', { invoice_id, ...signer, signed_time: `${order.add_time.slice(0, 10)} 17:30` })
  }
  for (const [at, order] of records.find(PurchaseOrders, { where: BOUGHT, order: ['id'], limit: 2 }).entries()) {
    const signer = { signed: '黄丽娟', signer_information: '财务部出纳' }
    ask('/api/finance/receivable_invoice', { ...entry(order, 71_205_539 + at * 1317), ...signer, purchase_order_id: order.id })
  }
}
