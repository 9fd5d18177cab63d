// Group orders and lotteries that are on and off; gifts for everybody and for a first purchase.
import { PRIZE_TYPE } from '@/contract/promotions'
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'

export const needs = ['goods']

export const SHENZHEN = { province_id: 20, city_id: 440300 }

export const period = (from: number, to: number) => ({
  start_time: `${clock.inDays(from)} 08:00:00`,
  end_time: `${clock.inDays(to)} 22:00:00`,
})

export function make({ ask }: Sample) {
  const stock = (goods_name: string) => ask('/api/order/search_swg_goods', { goods_name, limit: 1 })[0]!
  const line = (name: string) => {
    const { gid, goods_attr, unit, shop_price } = stock(name)
    return { goods_id: gid, goods_attr_id: goods_attr, unit, shop_price }
  }

  const offer = (district_id: number, from: number, names: string[]) => {
    const lines = names.map(line).map((each) => ({ ...each, target_price: Math.floor(Number(each.shop_price) * 9.2) / 10 }))
    const goods_list = JSON.stringify(lines.map((each) => ({ ...each, min_number: 3, max_number: 10, wait_time: 3600 })))
    ask('/api/activity/add_pin', { goods_list, ...SHENZHEN, district_id, ...period(from, from + 14) })
  }
  offer(440306, -20, ['纯生啤酒'])
  ask('/api/activity/edit_status_pin', { id: ask('/api/activity/pin_dan_list')[0]!.act_id, status: '0' })
  offer(440305, -2, ['纯牛奶', '花生油', '丝苗米'])

  const tiers = (balance: number, points: number) =>
    JSON.stringify([
      { prize_name: '一等奖', chance: 2, sort: 1, prize_type: PRIZE_TYPE.balance, prize_val: balance },
      { prize_name: '二等奖', chance: 18, sort: 2, prize_type: PRIZE_TYPE.points, prize_val: points },
      { prize_name: '谢谢参与', chance: 80, sort: 3 },
    ])
  const desc = '奖励当场发到会员账户'
  ask('/api/activity/prize_save', { title: '店庆转盘', pay_points: 50, day_num: 1, open: '0', desc, prize_list: tiers(88, 200) })
  ask('/api/activity/prize_save', { title: '会员积分天天抽', pay_points: 20, day_num: 3, open: '1', desc, prize_list: tiers(20, 50) })

  for (const [act_name, act_desc, main, limit_number, is_first, gifts] of [
    ['新客首单有礼', '新开户的餐饮店首单可享', '丝苗米', 5, '1', ['蚝油']],
    ['花生油满十有礼', '赠品随货送到，送完为止', '花生油', 10, '', ['蚝油', '手抓饼']],
  ] as const) {
    const { gid: goods_id, product_id } = stock(main)
    const goods_list = JSON.stringify(gifts.map((name) => ({ ...line(name), goods_number: 2 })))
    ask('/api/activity/gift_save', { act_name, act_desc, goods_id, product_id, limit_number, is_first, goods_list, ...period(-5, 25) })
  }
}
