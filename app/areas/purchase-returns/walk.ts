import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const [shipped] = (await ask('/api/beginning/beginning_purchase_list', { status: '2', page: 1 })).data
  return { [paths.list]: [{}, { tab: 2 }], [paths.details]: { order_information_index: shipped!.id } }
}) satisfies SampleQueries
