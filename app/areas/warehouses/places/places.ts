import { shallowRef } from 'vue'
import { type PagedListSettings, usePagedList } from '@/app/controls/paged-list/paged-list'
import type { RowOf } from '@/app/shell/request'
import type { ReplyEnvelope } from '@/contract/envelope'

export type Warehouse = RowOf<'/api/warehouse/warehouse_list'>
export type Stock = RowOf<'/api/warehouse/w_goods_list'>

/** A sheet that lists the rows of whatever it was opened for. That stays while the sheet slides away. */
export function useListSheet<Of, T extends { id: number }>(
  load: (of: Of, page: number) => Promise<ReplyEnvelope<T[]>>,
  footer: Pick<PagedListSettings<T>, 'empty' | 'end'>,
) {
  const show = shallowRef(false)
  const subject = shallowRef<Of>()
  const list = usePagedList<T>((page) => load(subject.value!, page), { id: (row) => row.id, ...footer })

  function open(of: Of) {
    subject.value = of
    show.value = true
    list.clear()
    void list.next()
  }
  return { show, subject, list, open }
}
