/*
 * Opens the details page with the order of the first issued invoice, so one must exist.
 */
import type { SampleQueries } from '@/app/testing/walk'
import { INVOICE_SIDE } from '@/contract/invoices'
import { paths } from './paths'

export default (async (ask) => {
  const [invoice] = (await ask('/api/finance/invoice_list', { type: INVOICE_SIDE.issued })).data
  return { [paths.details]: { order_information_index: invoice!.order_id } }
}) satisfies SampleQueries
