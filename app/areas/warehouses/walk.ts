import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const newest = async (in_out: string) => (await ask('/api/warehouse/all_log', { in_out, page: 1 })).data[0]!.id
  return {
    [paths.stockIn]: { order_information_index: await newest('1') },
    [paths.stockOut]: { order_information_index: await newest('2') },
  }
}) satisfies SampleQueries
