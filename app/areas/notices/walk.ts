/*
 * Finds records for the pages that need an id. The sample notice must have a file, and each
 * feedback entry gets a query of its own.
 */
import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => ({
  [paths.details]: { id: (await ask('/api/notice/get_list')).data.find(({ file_url }) => file_url)!.id },
  [paths.feedbackDetails]: (await ask('/api/notice/notice_feeback')).data.map(({ id }) => ({ id })),
  [paths.editQuickReply]: { id: (await ask('/api/notice/quick_reply')).data[0]!.id },
  [paths.editAgent]: { id: (await ask('/api/admin/kefu_list')).data[0]!.id },
})) satisfies SampleQueries
