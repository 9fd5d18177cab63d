/*
 * Gives each form that needs a record the id of the first row its list returns, so those lists may
 * not be empty. The settlement form gets two queries, one for each entry.
 */
import type { SampleQueries } from '@/app/testing/walk'
import { ENTRY } from '@/contract/members'
import { paths } from './paths'

export default (async (ask) => ({
  [paths.settlementForm]: [{ id: ENTRY.adding }, { id: ENTRY.applying }],
  [paths.rankForm]: { id: (await ask('/api/custom/supplier_rank')).data[0]!.rank_id },
  [paths.streetCategoryForm]: { id: (await ask('/api/custom/street_category')).data[0]!.str_id },
  [paths.marketForm]: { market_id: (await ask('/api/supplier/market_list')).data[0]!.market_id },
  [paths.businessCardForm]: { id: (await ask('/api/custom/card_list')).data[0]!.id },
  [paths.editPostCategory]: { fid: (await ask('/api/custom/users_post_cate')).data[0]!.fid },
})) satisfies SampleQueries
