/*
 * Maps the invoice paths to functions that import their screens on demand.
 */
import type { PageTable } from '@/app/platform/page-stack'
import { paths } from './paths'

export default {
  [paths.list]: () => import('./InvoiceList.vue'),
  [paths.details]: () => import('./InvoiceDraft.vue'),
  [paths.invoicing]: () => import('./OrdersToInvoice.vue'),
} satisfies PageTable
