/*
 * Fills sample books by sending the same requests that the pages send, so the checks of the
 * endpoints apply to this data too. Groups come first, since dealers need their cat_id, and
 * payments follow, since they need the dealer ids kept in the map. The split and the distribution
 * goods do not depend on dealers.
 */
import { GoodsItems, Variants } from '../books/tables/goods'
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { COUNTRY, regionsUnder } from '../regions/regions'

/**
 * Payments need accounts, and the offers look up goods and variants that are not made here.
 */
export const needs = ['finance', 'goods']

// name | contact | region | street
const GROUPS: [name: string, about: string, dealers: string[]][] = [
  [
    '珠三角',
    '每周配送两次',
    [
      '顺德惠丰食品商行|梁惠芳|广东省 佛山市 顺德区|大良街道凤翔路41号',
      '惠州东江粮油经销部|曾志强|广东省 惠州市 惠城区|江北农产品市场B区12号',
      '番禺德信副食批发|何德信|广东省 广州市 番禺区|市桥街道清河东路96号',
    ],
  ],
  ['粤东', '走物流专线', ['汕头潮兴贸易有限公司|陈锦潮|广东省 汕头市 龙湖区|衡山路68号', '梅州客都食品经营部|钟文秀||']],
  ['省外', '筹备中', []],
]

// dealer, days ago, paid, let off, way, what for
const PAYMENTS = [
  ['顺德惠丰食品商行', 48, 800, 0, '微信', '陈列费'],
  ['番禺德信副食批发', 33, 1260, 40, '支付宝', '三季度返利'],
  ['番禺德信副食批发', 6, 350, 0, '现金', '促销活动补贴'],
] as const

// goods, quantity, commission, rule, paid as, mode, days that it runs
const GOODS = [
  ['花生油', 200, 6, 1, 1, 1, 30],
  ['五常稻花香米', 300, 5, 2, '', '', 60],
  ['黑芝麻香油', 600, 20, 1, 2, 2, 0],
] as const

/**
 * Turns region names into ids joined by commas. Each name is looked up under the region found
 * before it, so the order from large to small matters. An empty text gives an empty area.
 */
function areaOf(names: string) {
  let above = COUNTRY
  return names
    .split(' ')
    .filter(Boolean)
    .map((name) => (above = regionsUnder(above).find(({ region_name }) => region_name === name)!.region_id))
    .join()
}

export function make(sample: Sample) {
  // Ids by name, for the payments below. The size also numbers the phones and spaces out the
  // dates.
  const dealers = new Map<string, number>()
  for (const [at, [cat_name, cat_desc, members]] of GROUPS.entries()) {
    const { cat_id } = sample.ask('/api/dealer/add_edit_cat', { cat_name, cat_desc, sort: at + 1 })
    for (const [suppliers_name = '', contact, region = '', address] of members.map((each) => each.split('|'))) {
      const fields = { suppliers_name, contact, phone: `1380137100${dealers.size + 1}`, address, cat_id, area: areaOf(region) }
      // The first dealer is added 300 days ago and the fifth 180, all well before the oldest
      // payment at 48 days.
      const { dealer_id } = sample.daysAgo(300 - dealers.size * 30, 11, () => sample.ask('/api/dealer/add_edit', fields))
      dealers.set(suppliers_name, dealer_id)
    }
  }
  for (const [name, days, price, discount_price, pay_name, marke] of PAYMENTS)
    sample.daysAgo(days, 15, () => sample.ask('/api/dealer/pay', { dealer_id: dealers.get(name), price, discount_price, pay_name, marke }))

  // Sent without an id, so it succeeds only while the company has no split.
  sample.ask('/api/supplier/distributes_set', { one_level: 60, two_level: 40, is_open: 1 })
  for (const [goods_name, goods_number, commission, dis_type, back_type, commission_type, days] of GOODS) {
    const { goods_id, goods_attr_id } = sample.one(Variants, { goods_id: sample.one(GoodsItems, { goods_name }).goods_id })
    // Where days is 0 the spread adds nothing, and the offer has no start or end. With 30 it runs
    // from the start of today to the end of the day 30 days on.
    sample.ask('/api/supplier/distributes_goods_set', {
      goods_id,
      goods_attr_id,
      goods_number,
      commission,
      dis_type,
      back_type,
      commission_type,
      ...(days && { start_time: `${clock.today()} 00:00`, end_time: `${clock.inDays(days)} 23:59` }),
    })
  }
}
