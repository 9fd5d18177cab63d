// Each kind of activity once over, once running and once to come; envelopes of every type.
import { ACT_RANGE, ACT_TYPE, type ActivityKind, BONUS_ISSUE, SEND_TYPE } from '@/contract/marketing'
import { yuan } from '@/contract/money'
import { GoodsItems } from '../books/tables/goods'
import { Customers } from '../books/tables/parties'
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { goodsPicture } from '../core/static-pictures'
import { useEnvelope } from './outside'

/**
 * Fills the sample company with marketing data by sending the same requests as the pages do, so
 * samples pass the same checks as real input. Activities come from a table in which the position
 * of an entry picks its window. Envelopes follow, and last come the awards and uses of one coupon,
 * which need that coupon and the members to exist. Goods are looked up by name, so a name in the
 * table must match one of the sample goods.
 */
export const needs = ['goods', 'members']

/** In days from today: over, running, to come. */
const WINDOWS = [
  [-30, -16],
  [-4, 10],
  [6, 20],
] as const

/**
 * Each tier is a quantity and a price: 12_10.5,36_9.9 means 10.5 from 12 on and 9.9 from 36 on.
 */
const group = (price_ladder: string, restrict_amount: number, deposit: number) => ({
  price_ladder,
  restrict_amount,
  deposit,
  gift_integral: 20,
})
const DISCOUNT = { act_range: ACT_RANGE.chosen, act_type: ACT_TYPE.discount }

/**
 * The order within a kind matters: the first entry is over, the second running, the third to come.
 * A fourth would find no window. Prices must not exceed what the goods sell for, or the save is
 * refused.
 */
const ACTIVITIES: Record<ActivityKind, [name: string, goods: string[], terms: object][]> = {
  groupbuy: [
    ['后厨调味拼团', ['蚝油'], group('12_10.5,36_9.9', 240, 2)],
    ['花生油整箱拼团', ['花生油'], group('10_112,20_108,50_105', 200, 10)],
    ['餐饮店丝苗米拼团', ['丝苗米'], group('20_38.5,50_37', 500, 5)],
  ],
  seckill: [
    ['纯生啤酒周末秒杀', ['纯生啤酒'], { price: 46, number: 20 }],
    ['纯牛奶限时秒杀', ['纯牛奶'], { price: 48.8, number: 10 }],
    ['手抓饼早市秒杀', ['手抓饼'], { price: 13.5, number: 24 }],
  ],
  presale: [
    ['头茬干香菇预售', ['干香菇'], { ...group('20_106,50_102', 120, 20), deliver_goods: '付清尾款后3天内发货' }],
    ['泰国茉莉香米新米预售', ['泰国茉莉香米'], { ...group('50_78,100_75', 300, 10), deliver_goods: '到港后按付款顺序发货' }],
    ['去头虾仁开渔预售', ['去头虾仁'], { ...group('30_84,80_80', 200, 15), deliver_goods: '付清尾款后次日冷链配送' }],
  ],
  auction: [
    ['黑木耳尾货竞拍', ['黑木耳'], { start_price: 80, amplitude: 2, deposit: 20, end_price: 105, no_top: 1 }],
    ['窖藏高粱白酒竞拍', ['高粱白酒'], { start_price: 28, amplitude: 1, deposit: 10, no_top: 1 }],
    ['头批红花椒竞拍', ['四川红花椒'], { start_price: 76, amplitude: 2, deposit: 20, end_price: 88, no_top: 1 }],
  ],
  Favourable: [
    ['店庆全场九五折', [], { ...DISCOUNT, act_range: ACT_RANGE.all, act_type_ext: 9.5 }],
    ['椰子汁每箱直减', ['椰子汁'], { ...DISCOUNT, act_type: ACT_TYPE.amountOff, act_type_ext: 6 }],
    ['卤料三样九折', ['八角', '桂皮', '香叶'], { ...DISCOUNT, act_type_ext: 9 }],
  ],
}

const from = (days: number) => `${clock.inDays(days)} 08:00:00`
const until = (days: number) => `${clock.inDays(days)} 22:00:00`

export function make(sample: Sample) {
  const { ask, records } = sample
  // Keeps the order of the names, so goods[0] below is the first one named.
  const goodsNamed = (names: string[]) => names.map((goods_name) => sample.one(GoodsItems, { goods_name }))

  for (const [kind, activities] of Object.entries(ACTIVITIES) as [ActivityKind, (typeof ACTIVITIES)[ActivityKind]][])
    activities.forEach(([act_name, names, terms], at) => {
      // The index in the table is also the index in WINDOWS.
      const [start, end] = WINDOWS[at]!
      const goods = goodsNamed(names)
      const goods_id = goods.map((each) => each.goods_id).join()
      // Promotions take their goods under another field name than the other kinds. A pre-sale's
      // final payment opens the day after it ends and lasts until the third day: the running one
      // ends on day 10, so it is paid from day 11 to day 13. The terms come last and would win
      // over a field of the same name.
      const fields = {
        is_add: '1',
        act_name,
        ...(kind === 'Favourable' ? { act_range_ext_goods: goods_id } : { goods_id }),
        ...(kind === 'presale' && { retainage_start: from(end + 1), retainage_end: until(end + 3) }),
        ...(kind === 'Favourable' && goods.length === 1 && { min_amount: yuan(goods[0]!.in_price) }),
        logo: goods[0]?.goods_thumb || goodsPicture('惠'),
        start_time: from(start),
        end_time: until(end),
        ...terms,
      }
      ask(`/api/${kind}/add_edit`, fields)
    })

  // Envelopes can be used for 15 days after issuing stops: the running window ends on day 10, so
  // its envelopes last until day 25. Whatever is in more overrides the fields before it.
  const envelope = (send_type: string, type_money: number, min_goods_amount: number, [start, end]: readonly number[], more = {}) =>
    ask('/api/bonus/add_edit', {
      send_type,
      type_money,
      min_goods_amount,
      send_start_date: from(start!),
      send_end_date: until(end!),
      use_start_date: from(start!),
      use_end_date: until(end! + 15),
      ...more,
    }).type_id
  const [over, running, coming] = WINDOWS
  const oils = goodsNamed(['花生油', '一级大豆油']).map((each) => each.goods_id)
  envelope(SEND_TYPE.offline, 8, 100, over, { bonus_num: 300 })
  // Only a coupon keeps specify_goods; with another type the oils would be dropped on saving.
  envelope(SEND_TYPE.coupon, 15, 300, coming, { type_name: '食用油专享券', bonus_num: 200, user_bonus_max: 2, specify_goods: oils })
  envelope(SEND_TYPE.bookmark, 5, 50, running)
  envelope(SEND_TYPE.order, 10, 200, running, { bonus_num: 500 })
  // It has to be running and of the awarded kind, or the award below would be refused.
  const type_id = envelope(SEND_TYPE.coupon, 30, 500, running, {
    type_name: '老客户回馈券',
    bonus_num: 50,
    bonus_issue: BONUS_ISSUE.awarded,
  })

  // Sorted by id, so the same customers are picked each time the sample is made.
  const regulars = records.find(Customers, { where: { userid: { above: 0 } }, order: ['id'], limit: 6 }).map((each) => each.userid)
  // Three days ago lies inside the running window, which opened four days ago at 08:00.
  sample.daysAgo(3, 10, () => ask('/api/bonus/award', { type_id, user_id: regulars }))
  // Takes the third and then the second of the regulars, so at least three are needed. Both hold
  // an unused envelope from the award, so no further claim is made.
  for (const days of [2, 1])
    sample.daysAgo(days, 15, () => useEnvelope(sample, type_id, regulars[days]!, `${clock.inDays(0).replaceAll('-', '')}0${days}417`))
}
