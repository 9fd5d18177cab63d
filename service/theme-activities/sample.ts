// An activity that is over, one that is full, and two that take sign-ups.
import { MUSIC } from '@/contract/theme-activities'
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { period, SHENZHEN } from '../promotions/sample'

const CATEGORIES = [
  ['新品品鉴', '邀请客户到店试吃新品'],
  ['工厂参观', '带客户走进供货商的生产线'],
  ['客户答谢', '年节聚会与答谢活动'],
  ['线下培训', '陈列、仓储和销售技巧'],
] as const

const GUESTS = ['陈志强', '林美华', '黄建国', '吴丽萍']

const ACTIVITIES = [
  {
    act_name: '老客户答谢晚宴',
    category: 2,
    day: -18,
    places: 0,
    fee: 0,
    guests: 2,
    place: '福满园酒楼二楼',
    about: '感谢一年来的关照，备有晚宴和伴手礼。',
  },
  {
    act_name: '便利店陈列培训',
    category: 3,
    day: 20,
    places: 0,
    fee: 0,
    guests: 0,
    place: '永顺食品会议室',
    about: '讲货架陈列和临期商品的处理。',
  },
  {
    act_name: '金穗米厂参观',
    category: 1,
    day: 12,
    places: 4,
    fee: 80,
    guests: 4,
    place: '永顺食品总仓门口',
    about: '集合后乘车前往，费用含车费和午餐。',
  },
  {
    act_name: '新米品鉴会',
    category: 0,
    day: 7,
    places: 30,
    fee: 20,
    guests: 3,
    place: '永顺食品展厅',
    about: '现场试吃六款新米，当天订货另有优惠。',
  },
]

export function make({ ask }: Sample) {
  const categories = CATEGORIES.map(([cate_name, cate_desc], at) =>
    ask('/api/theme_activity/addEditCate', { cate_name, cate_desc, sort_order: at + 1, is_show: at < 3 ? '1' : '0' }),
  )
  for (const { act_name, category, day, places, fee, guests, place, about } of ACTIVITIES) {
    const { act_id } = ask('/api/theme_activity/addEditActivity', {
      act_name,
      ...categories[category],
      ...period(day, day),
      deadline: period(day, day - 2).end_time,
      limit_number: places,
      entry_fee: fee,
      ...SHENZHEN,
      district_id: 440305,
      address: `广东省深圳市南山区${place}`,
      act_desc: `<p>${about}</p>`,
      hdyy: MUSIC[day < 0 ? 1 : 0]!.value,
    })
    clock.at(clock.time() + (Math.min(day, 0) - 3) * 86_400_000, () => {
      for (const [at, user_name] of GUESTS.slice(0, guests).entries())
        ask('/api/theme_activity/add_entry', { act_id, user_name, mobile: `1390755210${at}`, is_payed: at === 2 ? '0' : '1' })
    })
  }
}
