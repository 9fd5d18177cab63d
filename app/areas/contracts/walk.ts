import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const { id } = (await ask('/api/Finance/contract_list_sale')).data[0]!
  return { [paths.list]: [{}, { management: 'financial-management' }], [paths.edit]: { id }, [paths.details]: { id } }
}) satisfies SampleQueries
