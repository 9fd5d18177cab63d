/*
 * Looks up sample records through the given `ask` and returns, keyed by screen path, the query
 * each of five payment screens is opened with.
 */
import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const receipt = (await ask('/api/order/cash_form_list', { page: 1, status: '0' })).data[0]!
  // The id is that of an order inside the first payment form, so that form needs at least one
  // order.
  const paid = (await ask('/api/finance/pay_form_list', { page: 1, status: '-2' })).data[0]!.order_info[0]!
  return {
    [paths.receiptDetails]: { id: receipt.id },
    [paths.receiptEdit]: { id: receipt.id },
    [paths.payOrder]: { order_information_index: paid.id },
    [paths.payLog]: { order_information_index: paid.id },
    [paths.singlePayment]: { id: paid.id },
  }
}) satisfies SampleQueries
