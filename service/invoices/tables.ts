import type { InvoiceDetails, InvoiceEntry, InvoiceSide, PrintedLine } from '@/contract/invoices'
import { kind } from '../core/store'

export interface Invoice extends Omit<InvoiceEntry, 'order_amount'> {
  side: InvoiceSide
  /** the customer or supplier that it names. Once the order is another's, `order_id` is 0 */
  party_id: number
  /** fen */
  order_amount: number
}
export const Invoices = kind<Invoice>('invoices')({
  id: 'invoice_id',
  label: '发票',
  columns: {
    side: 'whole',
    order_id: 'whole',
    repair_id: 'whole',
    order_sn: 'text',
    party_id: 'whole',
    type: 'text',
    order_amount: 'whole',
  },
  indexes: [
    ['side'],
    ['side', 'order_id', 'order_amount'],
    ['side', 'type', 'order_id'],
    ['side', 'repair_id', 'order_amount'],
    ['repair_id'],
    ['order_sn'],
    ['party_id'],
  ],
})

/** What finance has noted for the invoice of a sales order. The order itself never changes by it. */
export interface InvoiceDraft {
  id: number
  order_id: number
  /** whose name and tax number these are */
  customer_id: number
  details: InvoiceDetails
  /** only those that differ from the order's, which then said `ordered` pieces at `priced` each */
  lines: (PrintedLine & { ordered?: string; priced?: string })[]
}
export const InvoiceDrafts = kind<InvoiceDraft>('invoice_drafts')({
  columns: { order_id: 'whole', customer_id: 'whole' },
  indexes: [['order_id'], ['customer_id']],
})
