// An ordinary list screen: what it asks for, by what it filters, and how a row looks.
//
//   const list = useFilterList<AuditRow>({
//     request: '/api/finance/order_audit',
//     search: { field: 'goods_info', placeholder: '商品名称' },
//     filters: [byChoice('type', '业务类型', KINDS), byDates(), byCustomer(), byStaff(), byText('key', '订单信息')],
//   })
//
//   <FilterListPage v-slot="{ row }" title="销售审核" :list="list">
//     <article class="card"><h3>{{ row.name }}</h3></article>
//   </FilterListPage>
//
// byCustomer, bySupplier and byStaff stand in app/pickers/filter-list; brands, categories and warehouses for `byListed` in
// app/pickers/goods/choices.ts. Further shapes of a list:
//
//   byCustomer({ required: true, balance: '应收结余' })       nothing loads without one; what is owed stands behind the name
//   byChoice('type', '单据类型', KINDS, { many: true })       several at once
//   bySupplier({ when: ({ kind }) => kind === 1 })            there only while another filter says so
//   given: { status: 1, start_time: weekAgo }                 sent always, or what a filter starts with
//
// Setting `list.values.FIELD` filters as a tap does, so tabs, sorting and filters of the screen itself need no more than that;
// `list.chosen.FIELD` is the row whose name a person's filter shows. A form that has saved reloads the list by itself. For what
// rows answer to, deleting or ticking for instance, see controls/paged-list/row-actions.ts.
import { computed, onMounted, reactive, watch } from 'vue'
import { type PagedListSettings, usePagedList } from '@/app/controls/paged-list/paged-list'
import { toast } from '@/app/platform/dialogs'
import { onRefresh } from '@/app/platform/page-stack'
import { askRows, type PathTo } from '@/app/shell/request'
import type { ReplyEnvelope } from '@/contract/envelope'
import { fieldsOf, type Filter, type RecordFilter, type Row } from './filters'

type Value = string | number

export interface FilterListSettings<T> {
  /** the endpoint, or a function where fields are named or ordered otherwise. Both get `page`, every filter, `limit`. */
  request: PathTo<T[]> | ((fields: Record<string, Value>) => Promise<ReplyEnvelope<T[]>>)
  /** a text that is always in sight above the rows */
  search?: { field: string; placeholder: string }
  /** further filters, folded away */
  filters?: Filter[]
  /** fields that are always sent, and what filters start with */
  given?: Record<string, Value>
  /** rows of a page */
  limit?: number
  /** the service answers with all rows at once; it is sent no `page` and no `limit` */
  whole?: boolean
  /** what tells a row from the others; its `id` when nothing is said */
  id?: (row: T) => unknown
  /** puts the screen's own marks on each row that arrives */
  mark?: (row: T) => T
  /** what the line under the rows says, where the usual words don't do */
  footer?: Pick<PagedListSettings<T>, 'more' | 'end' | 'empty'>
  /** false: nothing loads until a filter is set or `reset` is called */
  firstLoad?: boolean
}

export type FilterList<T> = ReturnType<typeof useFilterList<T>>

export function useFilterList<T>({
  request,
  search,
  filters = [],
  given = {},
  limit = 10,
  whole,
  id = (row) => (row as { id?: unknown }).id ?? row,
  mark = (row) => row,
  footer,
  firstLoad = true,
}: FilterListSettings<T>) {
  const applying = computed(() => filters.filter((each) => each.kind !== 'record' || !each.when || each.when(values)))
  const fields = [...(search ? [search.field] : []), ...filters.flatMap(fieldsOf)]
  const values = reactive<Record<string, Value>>({ ...Object.fromEntries(fields.map((field) => [field, ''])), ...given })
  /** the rows that record pickers handed back, by field */
  const chosen = reactive<Record<string, Row>>({})
  const ask = typeof request === 'function' ? request : (fields: Record<string, Value>) => askRows<T>(request, fields)

  let opened = false
  async function load(page: number): Promise<ReplyEnvelope<T[]>> {
    const missing = applying.value.find((each): each is RecordFilter => each.kind === 'record' && !!each.required && !values[each.field])
    if (missing) {
      const msg = typeof missing.required === 'string' ? missing.required : `请选择${missing.caption}`
      // A page that has just opened says so in the place of its rows: nobody has done anything wrong yet.
      if (opened) toast(msg)
      return { status: -1, msg, data: [] }
    }
    const reply = await ask(whole ? { ...values } : { page, ...values, limit })
    return Array.isArray(reply.data) ? { ...reply, data: reply.data.map(mark) } : reply
  }

  const list = usePagedList<T>(load, { id, size: whole ? Infinity : limit, empty: '没有更多数据', ...footer })
  onRefresh(list.reset)
  watch(
    applying,
    (now, before) => {
      for (const gone of before.filter((each) => !now.includes(each))) for (const field of fieldsOf(gone)) values[field] = ''
    },
    { flush: 'sync' },
  )
  // From here on: what the screen sets while it opens belongs to the first load.
  onMounted(() => {
    watch(values, () => list.reset())
    if (firstLoad) void list.reset()
    opened = true
  })

  /** Filters that the user has set. What the list cannot do without is no filter in this sense. */
  const active = computed(() =>
    applying.value.filter((each) => !(each.kind === 'record' && each.required) && fieldsOf(each).some((field) => values[field] !== '')),
  )
  function clearFilters() {
    for (const field of active.value.flatMap(fieldsOf)) values[field] = ''
  }

  return {
    ...list,
    search,
    get filters() {
      return applying.value
    },
    values,
    chosen,
    active,
    clearFilters,
  }
}
