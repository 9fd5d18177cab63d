import type { FilterList } from '@/app/controls/filter-list/filter-list'
import { navigateTo, onRefresh } from '@/app/platform/page-stack'

/** Opens the form of a list. What it saves then shows on top, whichever tab and filters were chosen before. */
export function useAdding<T>(list: FilterList<T>, form: string) {
  let adding = false
  onRefresh(() => {
    if (!adding) return
    adding = false
    list.tab.value = 0
    for (const field of Object.keys(list.values)) list.values[field] = ''
    void list.reset()
  })
  return () => {
    adding = true
    void navigateTo(form)
  }
}
