// What the lists of hotels and rooms have in common.
import { type FilterListSettings, useFilterList } from '@/app/controls/filter-list/filter-list'
import { onRefresh } from '@/app/platform/page-stack'

export const FOOTER = { more: '上拉加载更多...', end: '没有更多数据...' }
export const DELETE_QUESTION = { title: '删除', content: '是否确定删除?' }

/** A list whose search is emptied when its form has saved, so that the saved record is in sight. */
export function useListing<T>(settings: FilterListSettings<T> & Required<Pick<FilterListSettings<T>, 'search'>>) {
  onRefresh(() => (list.values[settings.search.field] = ''))
  const list = useFilterList<T>({ ...settings, footer: { ...FOOTER, ...settings.footer } })
  return list
}
