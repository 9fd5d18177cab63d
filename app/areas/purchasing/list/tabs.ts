// The three lists of purchase orders: their tabs, their filters, and the pages that they lead to.
import { byDates, byState, type Filter } from '@/app/controls/filter-list/filters'
import { byStaff, bySupplier } from '@/app/pickers/filter-list/records'
import { PURCHASE_STATE, PURCHASE_STATUS, PURCHASE_TAGS, type PurchaseState } from '@/contract/purchasing'
import { paths } from '../paths'

export type ListKind = 'current' | 'classic' | 'receipts'

interface ListSettings {
  title: string
  tabs: { name: string; given?: { status: string }; footer: { empty: string; end?: string } }[]
  filters: Filter[]
  details: string
  /** the form for a new order */
  add?: string
}

const { plan, waits, refused, passed, arrived } = PURCHASE_STATE
const tab = (state: PurchaseState, end = '没有数据了...') => ({
  name: PURCHASE_STATUS[state],
  given: { status: String(state) },
  footer: { end, empty: `没有${PURCHASE_STATUS[state]}的采购单` },
})
const NO_MORE = '没有更多数据了...'
const common = [byDates(), bySupplier({ caption: '供应商' })]

export const LISTS: Record<ListKind, ListSettings> = {
  current: {
    title: '采购单',
    tabs: [
      { name: '全部', footer: { end: '没有数据了...', empty: '没有采购单，可以点下方的“采购开单”' } },
      tab(passed),
      tab(waits, NO_MORE),
      tab(refused),
      tab(arrived, NO_MORE),
    ],
    filters: [
      { ...byState('status', '状态', PURCHASE_TAGS), when: (_, at) => at === 0 },
      ...common,
      byStaff({ field: 'salesman' }),
      byStaff({ field: 'buyer_id', caption: '采购员' }),
    ],
    details: paths.details,
    add: paths.add,
  },
  classic: {
    title: '采购计划',
    tabs: [tab(plan), tab(passed, NO_MORE), tab(refused), tab(arrived)],
    filters: [...common, byStaff({ field: 'salesman' })],
    details: paths.classicDetails,
    add: paths.add,
  },
  receipts: { title: '采购收货单', tabs: [tab(passed), tab(waits), tab(refused)], filters: [], details: paths.classicDetails },
}
