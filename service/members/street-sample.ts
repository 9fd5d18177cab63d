// The shop street with the neighbours who settle there, and the markets of the city. The second shop is left free to apply.
import { ENTRY, SETTLEMENT } from '@/contract/members'
import type { Sample } from '../core/sample'
import { addMarket } from './outside'

/**
 * These records are made after those of goods/offers.
 */
export const needs = ['goods/offers']

const RANKS = [
  ['旗舰商户', '6000', '2', '10000'],
  ['标准商户', '2400', '3.5', '5000'],
  ['试营商户', '0', '5', '2000'],
] as const

export function make(sample: Sample) {
  // Fee and rebate are put back beside the save's answer, so that a rank can be spread whole into
  // an application's terms. The sort_order runs 30, 20, 10, and lists sort it descending, so the
  // ranks keep this order.
  const ranks = RANKS.map(([rank_name, entry_fee, rebate, deposit], at) => ({
    ...sample.ask('/api/custom/supplier_rank_save', { rank_name, entry_fee, rebate, deposit, sort_order: 30 - at * 10 }),
    entry_fee,
    rebate,
  }))
  // The fourth category, at index 3, gets is_show 0 and stays hidden.
  const streets = ['粮油米面', '调味干货', '酒水饮料', '年货专区'].map((str_name, at) =>
    sample.ask('/api/custom/street_category_add', { str_name, sort_order: 40 - at * 10, is_show: at < 3 ? 1 : 0 }),
  )

  const [mill, neighbour] = [sample.as('金穗粮油'), sample.as('湾区调味品')]
  function apply(merchant: Sample, host: Sample, days: number, terms: object, ...decisions: [state: number, remark: string][]) {
    sample.daysAgo(days, 10, () => {
      const { id } = merchant.ask('/api/custom/supplier_apply_insert', { type: ENTRY.applying, supplier_id: host.company, ...terms })
      for (const [audit_status, audit_remarke] of decisions) host.ask('/api/custom/apply_edit', { id, audit_status, audit_remarke })
    })
  }
  const { agreed, refused, stopped } = SETTLEMENT
  apply(mill, sample, 90, { ...ranks[2], ...streets[0] }, [agreed, ''], [stopped, '试营期满'])
  // sort_order stands after the spreads, so 10 wins over any value they carry.
  apply(mill, sample, 30, { ...ranks[0], ...streets[0], sort_order: 10 }, [agreed, '欢迎入驻'])
  apply(neighbour, sample, 12, { ...ranks[2] }, [refused, '请先选好店铺街分类'])
  apply(neighbour, sample, 1, { ...ranks[1], ...streets[1] })

  const terms = { entry_fee: '1200', rebate: '3' }
  const rank = mill.ask('/api/custom/supplier_rank_save', { rank_name: '合作经销商', ...terms })
  const street = mill.ask('/api/custom/street_category_add', { str_name: '深圳经销商', is_show: 1 })
  // The roles are reversed here: the company applies to the mill, so rank and category must be the
  // mill's own.
  apply(sample, mill, 45, { ...terms, ...rank, ...street }, [agreed, '合作一年，到期续签'])
  neighbour.ask('/api/custom/supplier_rank_save', { rank_name: '联营商户', entry_fee: '800', rebate: '4' })

  // Fees are in fen: 300_000 is 3000 yuan for the first rank and 9000 for the second. Rank and
  // street ids count from 1 within a market.
  const market = (market_name: string, address: string, fee: number, names: string[]) =>
    addMarket(sample, {
      market_name,
      address,
      rank_list: [
        { rank_id: 1, rank_name: '普通档口', entry_fee: fee, rebate: '3' },
        { rank_id: 2, rank_name: '品牌档口', entry_fee: fee * 3, rebate: '2' },
      ],
      str_list: names.map((str_name, at) => ({ str_id: at + 1, str_name })),
    }).market_id
  market('南湾农副产品批发市场', '深圳市龙岗区沙湾路128号', 300_000, ['粮油区', '干货区', '冻品区'])
  const market_type = market('西乡食品城', '深圳市宝安区西乡大道300号', 180_000, ['副食街', '酒水街'])
  sample.daysAgo(4, 9, () => sample.ask('/api/supplier/market_insert', { market_type, rank_id: 1, str_id: 1 }))
}
