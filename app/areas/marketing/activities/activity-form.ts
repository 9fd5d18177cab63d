// What the forms of all kinds of activity share, and the terms in which four of them differ.
import { useParent } from '@/app/platform/page-stack'
import type { ActivityKind, Tier } from '@/contract/marketing'
import type { ChosenGoods } from '../chosen-goods'
import { KINDS } from './kinds'

/** The settings of `useRecordForm` that are alike for every kind. The form belongs to the kind's list. */
export function useActivityFrame(kind: ActivityKind, adding: boolean) {
  const { name, list } = KINDS[kind]
  useParent(list)
  return {
    title: `${adding ? '添加' : '编辑'}${name}`,
    settings: {
      adding,
      key: 'act_id',
      missing: '活动id为空，请返回上一页再次进来',
      tell: 'modal',
      summary: '请完成必填项',
      after: { stored: [0, 1], ms: 1800, open: list },
    } as const,
  }
}

export const blankHead = () => ({ act_name: '', start_time: '', end_time: '', logo: '', goods: [] as ChosenGoods[] })

export const blankTier = (): Tier => ({ amount: '', price: '' })

interface Term {
  field: string
  label: string
  kind?: 'money' | 'number' | 'whole'
  optional?: boolean
}

interface Terms {
  info: '/api/presale/info' | '/api/seckill/info' | '/api/auction/info'
  rows: Term[]
  /** what a tier's quantity is called, where the kind has a ladder */
  ladder?: string
}

const POINTS: Term = { field: 'gift_integral', label: '赠送积分', kind: 'whole' }

export const TERMS: Record<Exclude<ActivityKind, 'Favourable'>, Terms> = {
  groupbuy: {
    info: '/api/presale/info',
    ladder: '成团人数',
    rows: [{ field: 'restrict_amount', label: '限购数量', kind: 'number' }, { field: 'deposit', label: '保证金', kind: 'money' }, POINTS],
  },
  presale: {
    info: '/api/presale/info',
    ladder: '预定数量达到',
    rows: [
      { field: 'restrict_amount', label: '预定数量', kind: 'number' },
      { field: 'deposit', label: '定金', kind: 'money' },
      POINTS,
      { field: 'deliver_goods', label: '发货说明' },
    ],
  },
  seckill: {
    info: '/api/seckill/info',
    rows: [
      { field: 'price', label: '秒杀价', kind: 'money', optional: true },
      { field: 'number', label: '限购数量', kind: 'number' },
    ],
  },
  auction: {
    info: '/api/auction/info',
    rows: [
      { field: 'start_price', label: '起拍价', kind: 'money' },
      { field: 'amplitude', label: '加价幅度', kind: 'money', optional: true },
      { field: 'deposit', label: '保证金', kind: 'money', optional: true },
    ],
  },
}
