// Markets that a company applies to enter. They decide elsewhere, so an application keeps waiting.
import type { MarketRow } from '@/contract/members'
import { yuan } from '@/contract/money'
import { clock } from '../core/clock'
import { done, endpoint, found, rows, writing } from '../core/endpoints'
import { id, refuse } from '../core/fields'
import { common } from './street'
import { type Market, MarketEntries, Markets } from './tables'

/**
 * Markets are common to all companies, while a MarketEntries row lies in the records of the
 * company that applied. That is why no search for an entry names the company.
 */
export default {
  '/api/supplier/market_list': endpoint('members.read', {}, (_, call) => {
    // The two lists are split off so that the overview does not carry them; they only serve to
    // name what was applied for. Without an entry those fields stay empty.
    function row({ rank_list, str_list, ...market }: Market): MarketRow {
      const entry = call.records.first(MarketEntries, { market_id: market.market_id })
      return {
        ...market,
        status_desc: entry ? '待审核' : '',
        rank_name: rank_list.find(({ rank_id }) => rank_id === entry?.rank_id)?.rank_name ?? '',
        str_name: str_list.find(({ str_id }) => str_id === entry?.str_id)?.str_name ?? '',
        create_time: entry?.create_time ?? '',
      }
    }
    return rows(
      common(call)
        .find(Markets, { order: ['id'] })
        .map(row),
    )
  }),

  '/api/supplier/market_info': endpoint('members.read', { market_type: id('市场') }, ({ market_type }, call) => {
    const market = common(call).need(Markets, market_type)
    // Entry fees are stored in fen and go out in yuan.
    return found({ ...market, rank_list: market.rank_list.map((rank) => ({ ...rank, entry_fee: yuan(rank.entry_fee) })) })
  }),

  '/api/supplier/market_insert': writing(
    'members.write',
    '申请入驻市场',
    { market_type: id('市场'), rank_id: id('入驻等级'), str_id: id('店铺街') },
    ({ market_type: market_id, rank_id, str_id }, call) => {
      const { rank_list, str_list } = common(call).need(Markets, market_id)
      // Rank and street must be among the market's own. 0 means none was chosen and is let
      // through.
      if (rank_id && !rank_list.some((rank) => rank.rank_id === rank_id)) refuse('没有找到入驻等级')
      if (str_id && !str_list.some((street) => street.str_id === str_id)) refuse('没有找到店铺街')
      // One entry for each market. No endpoint here changes or removes it, so a second application
      // is refused from then on.
      if (call.records.first(MarketEntries, { market_id })) refuse('已经申请过该市场，请等待审核')
      call.records.add(MarketEntries, { market_id, rank_id, str_id, create_time: clock.now() })
      return done('申请已提交，等待市场审核')
    },
  ),
}
