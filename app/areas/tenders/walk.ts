import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const { id } = (await ask('/api/procurement/invite_list', { page: 1 })).data.find(({ bidder_total }) => bidder_total)!
  return { [paths.form]: [{}, { id }], [paths.bidders]: { id } }
}) satisfies SampleQueries
