/*
 * Gives the finance pages that need a query a sample one, with some ids fixed and the others asked
 * from the service.
 */
import type { SampleQueries } from '@/app/testing/walk'
import { TRADING_TYPE } from '@/contract/finance'
import { paths } from './paths'

export default (async (ask) => {
  // Takes the first row of that type; an empty list throws here.
  const newest = async (type: number) => (await ask('/api/finance/trading_list', { type })).data[0]!.trading_id
  // `flat` lets `data` be one account or a list of them.
  const [bank] = [(await ask('/api/finance/get_pay_info', { pay_type: 'bank' })).data].flat()
  return {
    [paths.editAlipay]: { pay_id: 1 },
    [paths.editWeixin]: { pay_id: 14 },
    [paths.editBank]: { pay_id: (bank as { bankaccount_id: number }).bankaccount_id },
    [paths.classicLedger]: { type_pay_change_input: 1 },
    [paths.ledgerOrder]: { order_information_index: await newest(TRADING_TYPE.sale) },
    [paths.ledgerPayment]: { order_information_index: await newest(TRADING_TYPE.received) },
  }
}) satisfies SampleQueries
