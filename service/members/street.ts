// A company's shop street: its ranks and categories, and who settles there.
import type { SettlementRank } from '@/contract/members'
import { yuan } from '@/contract/money'
import type { Call } from '../core/endpoints'
import type { Records, Where } from '../core/store'
import { type Rank, Ranks, StreetCategories } from './tables'

/** Companies, alliances and markets belong to no company. */
export const common = ({ service }: Call) => service.store.company(0)

export const rankRow = (rank: Rank): SettlementRank => ({ ...rank, entry_fee: yuan(rank.entry_fee), deposit: yuan(rank.deposit) })

export const ranksOf = (records: Records, key = '') =>
  records.find(Ranks, { where: { rank_name: { has: key } }, order: ['-sort_order', 'id'] }).map(rankRow)

export const categoriesOf = (records: Records, where?: Where<typeof StreetCategories>) =>
  records.find(StreetCategories, { where, order: ['-sort_order', 'id'] })
