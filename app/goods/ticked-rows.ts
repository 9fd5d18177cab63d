// Rows of a list that are ticked, and taken off it alone or together.
import { computed } from 'vue'
import type { FilterList } from '@/app/controls/filter-list/filter-list'
import { confirm, toast } from '@/app/platform/dialogs'
import type { ReplyEnvelope } from '@/contract/envelope'

export interface Tickable {
  show?: boolean
}

export function useTicks<T extends Tickable>(list: FilterList<T>) {
  const ticked = computed(() => list.rows.value.filter(({ show }) => show))
  const tick = (row: T) => list.change(list.id(row), { show: !row.show } as Partial<T>)
  return { ticked, tick }
}

/** `remove` takes one id, or several joined by ",". */
export function useTickedRows<T extends Tickable>(
  list: FilterList<T>,
  word: '移除' | '删除',
  remove: (ids: string) => Promise<ReplyEnvelope>,
) {
  const { ticked, tick } = useTicks(list)

  async function take(rows: T[], question: string, send = remove) {
    if (!(await confirm(question))) return
    const ids = rows.map(list.id)
    const { status, msg } = await send(ids.join(','))
    toast(msg)
    if (Number(status) !== -1) list.remove(...ids)
  }

  return {
    ticked,
    tick,
    take,
    one: (row: T) => take([row], `确定${word}吗？`),
    all: () => (ticked.value.length ? take(ticked.value, `确定批量${word}?`) : toast('请先选择商品')),
  }
}
