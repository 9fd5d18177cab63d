// An order that is deleted, or given to somebody else, leaves its invoice to the customer or supplier whom it names. All of it is then too
// much, as the list of invoices says: it is to be taken back.
import { INVOICE_SIDE, type InvoiceSide } from '@/contract/invoices'
import type { Follower } from '../books/followers'
import type { Records } from '../core/store'
import { PurchaseOrders } from '../purchasing/tables'
import { SalesOrders } from '../sales-orders/tables'
import { InvoiceDrafts, Invoices } from './tables'

function follow(records: Records, side: InvoiceSide, id: number, order: { order_sn: string } | undefined, party_id = 0) {
  for (const invoice of records.find(Invoices, { where: { side, ...(order ? { order_sn: order.order_sn } : { order_id: id }) } }))
    records.change(Invoices, invoice.invoice_id, { order_id: invoice.party_id === party_id ? id : 0 })
}

export default {
  sale(records, id) {
    const order = records.get(SalesOrders, id)
    follow(records, INVOICE_SIDE.issued, id, order, order?.customer_id)
    const draft = records.first(InvoiceDrafts, { order_id: id })
    if (draft && draft.customer_id !== order?.customer_id) records.remove(InvoiceDrafts, draft.id)
  },
  purchase(records, id) {
    const order = records.get(PurchaseOrders, id)
    follow(records, INVOICE_SIDE.received, id, order, order?.suppliers_id)
  },
  arrival() {},
} satisfies Follower
