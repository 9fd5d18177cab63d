import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => ({
  [paths.editPoint]: { id: (await ask('/api/admin/clock_set_list')).data[0]!.id },
})) satisfies SampleQueries
