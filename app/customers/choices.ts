import { shallowRef } from 'vue'
import { askService } from '@/app/shell/request'
import { rowsOf } from '@/contract/envelope'

interface Choice {
  value: number
  name: string
}

/** What a form offers to choose from, empty until it has arrived. */
export function choices<T>(path: string, read: (row: T) => Choice, fields = {}) {
  const found = shallowRef<Choice[]>([])
  askService<T[]>(path, fields)
    .then((reply) => (found.value = rowsOf(reply).map(read)))
    .catch(() => {})
  return found
}
