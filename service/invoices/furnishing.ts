// Invoices and their details of earlier versions did not know whose they are: their order's.
import { INVOICE_SIDE } from '@/contract/invoices'
import type { Furnishing } from '../core/furnishing'
import { PurchaseOrders } from '../purchasing/tables'
import { SalesOrders } from '../sales-orders/tables'
import { InvoiceDrafts, Invoices } from './tables'

export default (({ records }) => {
  for (const { invoice_id, side, order_id } of records.find(Invoices, { where: { party_id: null } })) {
    const sold = side === INVOICE_SIDE.issued
    const party_id = sold ? records.get(SalesOrders, order_id)?.customer_id : records.get(PurchaseOrders, order_id)?.suppliers_id
    records.change(Invoices, invoice_id, { party_id: party_id ?? 0 })
  }
  for (const { id, order_id } of records.find(InvoiceDrafts, { where: { customer_id: null } }))
    records.change(InvoiceDrafts, id, { customer_id: records.get(SalesOrders, order_id)?.customer_id ?? 0 })
}) satisfies Furnishing
