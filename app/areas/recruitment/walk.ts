import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => ({ [paths.edit]: { id: (await ask('/api/admin/recruit_list')).data[0]!.id } })) satisfies SampleQueries
