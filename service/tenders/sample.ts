// Three tenders: one that is over, one with bids, one that has just been published.
import { toFen } from '@/contract/money'
import { GoodsItems, Variants } from '../books/tables/goods'
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { placeBid } from './outside'

export const needs = ['goods']

const TENDERS = [
  {
    days: 40,
    lasts: 10,
    terms: { title: '门店耗材年度供货', note: '按月分批送货，月结30天', market_type: '6', tender_type: '1', tender_object: '1', bond: '' },
    goods: { 加厚垃圾袋: 600, 洗洁精: 400 },
    bids: [['万家洁日化用品有限公司', '邓小琴', '13711200108', 7860, '含运费']],
  },
  {
    days: 6,
    lasts: 14,
    terms: {
      title: '学校食堂粮油集中采购',
      note: '须随货提供质检报告',
      market_type: '8',
      tender_type: '2',
      tender_object: '1',
      bond: '5000',
    },
    goods: { 东北长粒香大米: 500, 玉米胚芽油: 200, 饺子粉: 150 },
    bids: [
      ['金穗粮油集团有限公司', '张卫东', '13711200101', 46800, '三天内到货，可分两批'],
      ['福临门食用油华南总代理', '林美玲', '13711200102', 48250, ''],
      ['北大荒杂粮直供站', '宋铁军', '13711200110', 45900, '铁路到站，需自提'],
    ],
  },
  {
    days: 0,
    lasts: 7,
    terms: { title: '节前冻品备货', note: '全程冷链', market_type: '8', tender_type: '0', tender_object: '0', bond: '2000' },
    goods: { 去头虾仁: 120, 牛肉丸: 200 },
    bids: [],
  },
] as const

export function make(sample: Sample) {
  for (const { days, lasts, terms, goods, bids } of TENDERS) {
    const lines = Object.entries(goods).map(([goods_name, goods_number]) => {
      const { goods_id } = sample.one(GoodsItems, { goods_name })
      const specified = sample.records.first(Variants, { goods_id, attr_value: { not: '' } })
      return { goods_id, goods_attr_id: specified?.goods_attr_id, goods_number }
    })
    const { id: tender_id } = sample.daysAgo(days, 9, () => {
      const deadline = `${clock.inDays(lasts)} 18:00:00`
      return sample.ask('/api/procurement/add_edit_invite', { ...terms, deadline, goods_list: JSON.stringify(lines) })
    })
    for (const [at, [bidder_name, contact, phone, price, note]] of bids.entries())
      sample.daysAgo(days - 1 - at, 14, () => placeBid(sample, { tender_id, bidder_name, contact, phone, amount: toFen(price), note }))
  }
}
