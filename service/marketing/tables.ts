import type { ActivityKind } from '@/contract/marketing'
import { kind } from '../core/store'

/** When something runs. */
export interface Running {
  /** empty: from the first */
  start_time: string
  /** the window's last moment, never empty */
  closes: string
  /** 1 once somebody has ended it; no edit takes that back */
  is_ended: number
}
const RUNNING = { start_time: 'text', closes: 'text', is_ended: 'whole' } as const

/** All kinds share one row of ids, since group buying is read through the endpoint of pre-sales. */
export interface StoredActivity extends Running {
  act_id: number
  kind: ActivityKind
  act_name: string
  act_desc: string
  logo: string
  end_time: string
  goods_ids: number[]
  /** the kind's own fields. Nothing is booked from them, and they may be left open, so they stay texts. */
  terms: object
}
export const Activities = kind<StoredActivity>('activities')({
  id: 'act_id',
  label: '活动',
  named: 'act_name',
  columns: { kind: 'text', ...RUNNING },
  indexes: [['kind']],
})

/** It runs while it is being issued. Amounts are whole fen. */
export interface StoredEnvelope extends Running {
  type_id: number
  type_name: string
  send_type: string
  type_money: number
  min_goods_amount: number
  end_time: string
  use_start_date: string
  use_end_date: string
  user_bonus_max: number
  /** 0 for no limit */
  bonus_num: number
  bonus_issue: string
  /** none: it holds for all goods */
  goods_ids: number[]
}
export const Envelopes = kind<StoredEnvelope>('red_envelopes')({
  id: 'type_id',
  label: '红包',
  named: 'type_name',
  columns: { send_type: 'text', ...RUNNING },
  indexes: [['send_type']],
})

export interface Claim {
  bonus_id: number
  type_id: number
  user_id: number
  add_time: string
  /** both are empty until it is used */
  used_time: string
  order_id: string
}
export const Claims = kind<Claim>('envelope_claims')({
  id: 'bonus_id',
  label: '领取记录',
  columns: { type_id: 'whole', user_id: 'whole', used_time: 'text' },
  indexes: [['type_id', 'user_id']],
})
