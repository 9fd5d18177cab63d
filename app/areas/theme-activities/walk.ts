import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const { act_id, cate_id } = (await ask('/api/theme_activity/ActivityIndex')).data.find(({ entry_number }) => entry_number)!
  const { id } = (await ask('/api/theme_activity/entryList', { act_id })).data[0]!
  return {
    [paths.edit]: { act_id },
    [paths.entries]: { act_id },
    [paths.addEntry]: { act_id },
    [paths.editEntry]: { act_id, id },
    [paths.editCategory]: { cate_id },
  }
}) satisfies SampleQueries
