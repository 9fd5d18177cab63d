// Events that the company organises, and who has signed up for them.
import type { States } from './states'

export const CATEGORY_TAGS: States = { 1: { name: '显示', tone: 'good' }, 0: { name: '隐藏', tone: 'off' } }
export const SIGN_UP_TAGS: States = { 1: { name: '报名开启', tone: 'good' }, 0: { name: '报名关闭', tone: 'off' } }
export const FEE_TAGS: States = { 1: { name: '已交', tone: 'good' }, 0: { name: '未交', tone: 'wait' } }

export const MUSIC = [
  { value: '', name: '无' },
  { value: '/data/hdyy/hdyy1.mp3', name: '音乐1' },
]

export interface ThemeActivityCategory {
  cate_id: number
  cate_name: string
  cate_desc: string
  /** a whole number, or empty */
  sort_order: string
  is_show: number
}

export interface ThemeActivity {
  act_id: number
  act_name: string
  cate_id: number | ''
  cate_name: string
  start_time: string
  end_time: string
  deadline: string
  /** places; 0 is no limit */
  limit_number: number
  entry_fee: string
  province_id: number | ''
  city_id: number | ''
  district_id: number | ''
  address: string
  logo: string
  act_desc: string
  /** the background music */
  hdyy: string
  /** how many have signed up */
  entry_number: number
  /** 1 while places are left and neither deadline nor end has passed */
  is_open: number
}

export type ThemeActivityRow = Omit<ThemeActivity, 'act_desc'>

export const placesText = ({ entry_number, limit_number }: ThemeActivityRow) => `${entry_number} / ${limit_number || '不限'}`

export interface ThemeActivityEntry {
  id: number
  act_id: number
  user_name: string
  mobile: string
  is_payed: number
  pay_desc: string
  add_time: string
}
