import { kind } from '../core/store'

export interface ThemeActivityCategory {
  cate_id: number
  cate_name: string
  cate_desc: string
  /** as typed */
  sort_order: string
  is_show: number
}
export const ThemeActivityCategories = kind<ThemeActivityCategory>('theme_activity_categories')({ id: 'cate_id' })
