import type { IconName } from '@/contract/icons'

/** One tile of a menu. "#" as `url` keeps its place in the list without drawing it; an empty one is pale and opens nothing. */
export interface ModuleEntry {
  icon: IconName
  name: string
  url: string
  /** what waits there; shown also when it is 0 */
  count?: number
}
