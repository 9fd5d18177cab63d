// Review lists whose tabs are states: 全部 first, then what waits.
import { watch } from 'vue'
import type { FilterList } from '@/app/controls/filter-list/filter-list'

export const KEYWORD = { field: 'key', placeholder: '请输入关键字' }

/** 全部 leaves the field out. */
export const stateTabs = (field: string, states: { value: string | number; name: string }[]) => [
  { name: '全部' },
  ...states.map(({ value, name }) => ({ name, given: { [field]: String(value) } })),
]

/** Each state starts without a keyword. Returns what a decision does to a row: it changes under 全部, and leaves elsewhere. */
export function useStateTabs<T>(list: FilterList<T>) {
  watch(list.tab, () => (list.values[KEYWORD.field] = ''), { flush: 'sync' })
  return (change: Partial<T>) => (list.tab.value ? undefined : change)
}
