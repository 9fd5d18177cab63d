import { navigateTo, onRefresh, onShow } from '@/app/platform/page-stack'
import type { FilterList } from './filter-list'
import { fieldsOf } from './filters'

/**
 * Opens the form of a list. What it adds then shows on top, whichever tab and filters were chosen before; `tab` is the position
 * of the one that new records come into.
 */
export function useAdding<T>(list: FilterList<T>, form: string, tab = 0) {
  let adding = false
  onRefresh(() => {
    if (!adding) return
    list.tab.value = tab
    for (const field of [list.search?.field ?? [], list.filters.flatMap(fieldsOf)].flat()) list.values[field] = ''
    void list.apply()
  })
  onShow(() => (adding = false))
  return () => {
    adding = true
    void navigateTo(form)
  }
}
