import type { ThemeActivity, ThemeActivityCategory, ThemeActivityEntry } from '@/contract/theme-activities'
import { kind } from '../core/store'

export const ThemeActivityCategories = kind<ThemeActivityCategory>('theme_activity_categories')({
  id: 'cate_id',
  label: '活动分类',
  named: 'cate_name',
  columns: { sort_order: 'whole' },
})

export interface StoredActivity extends Omit<ThemeActivity, 'cate_id' | 'cate_name' | 'entry_fee' | 'entry_number' | 'is_open'> {
  cate_id: number
  /** in fen */
  entry_fee: number
}
export const ThemeActivities = kind<StoredActivity>('theme_activities')({
  id: 'act_id',
  label: '主题活动',
  long: ['act_desc'],
  named: 'act_name',
  columns: { cate_id: 'whole' },
})

export type StoredEntry = Omit<ThemeActivityEntry, 'pay_desc'>
export const Entries = kind<StoredEntry>('theme_activity_entries')({
  label: '报名记录',
  columns: { act_id: 'whole' },
  indexes: [['act_id']],
})
