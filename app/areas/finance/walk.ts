import type { SampleQueries } from '@/app/testing/walk'
import { TRADING_TYPE } from '@/contract/finance'
import { paths } from './paths'

export default (async (ask) => {
  const newest = async (type: number) => (await ask('/api/finance/trading_list', { type })).data[0]!.trading_id
  return {
    [paths.classicLedger]: { type_pay_change_input: 1 },
    [paths.ledgerOrder]: { order_information_index: await newest(TRADING_TYPE.sale) },
    [paths.ledgerPayment]: { order_information_index: await newest(TRADING_TYPE.received) },
  }
}) satisfies SampleQueries
