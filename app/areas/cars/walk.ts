import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => ({ [paths.edit]: { id: (await ask('/api/notice/car_list')).data[0]!.id } })) satisfies SampleQueries
