import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const newest = async (in_out: string) => (await ask('/api/warehouse/all_log', { in_out, page: 1 })).data[0]!.id
  const [count] = (await ask('/api/warehouse/stock_list', { page: 1 })).data
  return {
    [paths.editCount]: { order_information_index: count!.id },
    [paths.stockIn]: { order_information_index: await newest('1') },
    [paths.stockOut]: { order_information_index: await newest('2') },
  }
}) satisfies SampleQueries
