// Actions on a transfer or a picking, or on one of its lines. The card stays in its place unless nothing is left of it.
import { useTemplateRef } from 'vue'
import type { FilterList } from '@/app/controls/filter-list/filter-list'
import { useRowActions } from '@/app/controls/paged-list/row-actions'
import { askService } from '@/app/shell/request'
import { sumOf, toFen, yuan } from '@/contract/money'
import type { StockDocumentRow } from '@/contract/warehouses'
import type BatchSheet from './BatchSheet.vue'
import { idsOf } from './documents'

const PATHS = {
  transfer: { remove: '/api/warehouse/allot_del', batch: '/api/warehouse/allot_lot_add' },
  picking: { remove: '/api/warehouse/picking_del', batch: '/api/warehouse/picking_lot_add' },
} as const

/** The page holds `<BatchSheet ref="batches" confirms />`. */
export function useDocumentActions<T extends StockDocumentRow>(
  list: FilterList<T>,
  kind: keyof typeof PATHS,
  removing?: (row: T) => string,
) {
  type Line = T['goods_list'][number]
  const { act } = useRowActions(list)
  const batches = useTemplateRef<InstanceType<typeof BatchSheet>>('batches')

  /** The document with these fields changed in one of its lines, or in all. */
  const withLines = (row: T, fields: Partial<Line>, only?: Line) =>
    ({ goods_list: row.goods_list.map((line) => (!only || line.id === only.id ? { ...line, ...fields } : line)) }) as Partial<T>

  function remove(row: T, line?: Line) {
    const goods_list = row.goods_list.filter(({ id }) => line && id !== line.id)
    const total_price = yuan(sumOf(goods_list, (each) => toFen(each.total_price)))
    return act(row, {
      question: {
        title: '确定删除吗?',
        content: [line?.goods_name ?? `整张单据 ${row.order_sn}`, removing?.(row)].filter(Boolean).join('，'),
      },
      send: () => askService(PATHS[kind].remove, { id: line?.id ?? idsOf(row) }),
      change: goods_list.length ? ({ goods_list, total_price } as Partial<T>) : undefined,
    })
  }

  const enterBatch = (row: T, line: Line) =>
    batches.value!.open(line, '', (goods_lot_number, offered) =>
      act(row, {
        send: () => askService(PATHS[kind].batch, { id: line.id, log_list: `${goods_lot_number}_${offered}` }),
        change: withLines(row, { goods_lot_number } as Partial<Line>, line),
      }),
    )

  return { act, withLines, remove, enterBatch }
}

export const lacksBatch = (line: StockDocumentRow['goods_list'][number]) => !line.instorage_log_id && !line.goods_lot_number
