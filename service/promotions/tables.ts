import type { Gift, GiftActivity, GroupOrder, Lottery } from '@/contract/promotions'
import { kind } from '../core/store'

export interface StoredGroupOrder extends Omit<GroupOrder, 'target_price' | 'address_info'> {
  goods_id: number
  goods_attr_id: number
  /** in fen */
  target_price: number
  shop_price: number
  province_id: number | ''
  city_id: number | ''
  district_id: number | ''
}
export const GroupOrders = kind<StoredGroupOrder>('group_orders')({
  id: 'act_id',
  label: '拼单活动',
  columns: { goods_name: 'text', goods_attr_name: 'text' },
})

/** `last_prize_id` counts on, so that a new tier never gets the id of a removed one. */
export const Lotteries = kind<Lottery & { last_prize_id: number }>('lotteries')({
  label: '抽奖活动',
  named: 'title',
  columns: { title: 'text' },
})

export const GiftActivities = kind<GiftActivity & { gifts: Gift[]; closes: string }>('gift_activities')({
  id: 'act_id',
  label: '赠品活动',
  named: 'act_name',
  columns: { act_name: 'text', goods_name: 'text', start_time: 'text', closes: 'text' },
})
