import { computed } from 'vue'
import type { PagedList } from '@/app/controls/paged-list/paged-list'

/** One list that stands for whichever of several is in front. */
export function listInFront<T>(front: () => PagedList<T>): PagedList<T> {
  type Members = Record<string, ((...given: unknown[]) => unknown) & { value: unknown }>
  const now = () => front() as unknown as Members
  const members = Object.entries(now()).map(([name, member]) => [
    name,
    typeof member === 'function' ? (...given: unknown[]) => now()[name]!(...given) : computed(() => now()[name]!.value),
  ])
  return Object.fromEntries(members) as PagedList<T>
}
