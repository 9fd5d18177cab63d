import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const { file_url } = (await ask('/api/finance/receivable_audit')).data.find((each) => each.file_url)!
  return { [paths.attachment]: { file_url } }
}) satisfies SampleQueries
