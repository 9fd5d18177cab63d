// An ordinary list screen: what it asks for, by what it filters, and how a row looks.
//
//   const list = useFilterList<AuditRow>({
//     request: '/api/finance/order_audit',
//     search: { field: 'goods_info', placeholder: '商品名称' },
//     filters: [byChoice('type', '业务类型', KINDS), byDates(), byCustomer(), byStaff(), byText('key', '订单信息')],
//   })
//
//   <FilterListPage v-slot="{ row }" title="销售审核" :list="list" add="销售开单" @add="navigateTo(paths.add)">
//     <DocumentCard :title="row.name" :amount="money(row.price)" :facts="{ 备注: row.note }" @open="openDetails(row)" />
//   </FilterListPage>
//
// byCustomer, bySupplier and byStaff stand in app/pickers/filter-list; brands, categories and warehouses for `byListed` in
// app/pickers/goods/choices.ts. Further shapes of a list:
//
//   byCustomer({ required: true, balance: '应收结余' })       nothing loads without one; what is owed stands behind the name
//   byChoice('type', '单据类型', KINDS, { many: true })       several at once
//   bySupplier({ when: ({ kind }) => kind === 1 })            there only while another filter says so
//   given: { status: 1, start_time: weekAgo }                 sent always, or what a filter starts with
//   byState('status', '审核状态', LOAN_TAGS)                  the states of a kind's table
//   { ...byDates(), disorder: '开始时间不能大于结束时间' }    refuses a start after the end
//   { ...byText('sn', '条码'), scans: true }                  with the scanner beside it
//   tabs: [{ name: '待审核', given: { status: 0 } }, …]       each keeps its rows and place; `list.tab` is the one in front
//   button: '搜索'                                            the panel's filters wait for this button
//
// Setting `list.values.FIELD` filters as a tap does, so sorting and filters of the screen itself need no more than that;
// `list.chosen.FIELD` is the row whose name a person's filter shows. What was stored elsewhere reloads the list by itself. For what
// rows answer to, deleting or ticking for instance, see controls/paged-list/row-actions.ts.
import { computed, onMounted, reactive, ref, shallowRef, watch } from 'vue'
import { type PagedListSettings, usePagedList } from '@/app/controls/paged-list/paged-list'
import { listInFront } from '@/app/controls/tabs/list-in-front'
import { toast } from '@/app/platform/dialogs'
import { askRows, type PathTo } from '@/app/shell/request'
import { REFUSED, type ReplyEnvelope } from '@/contract/envelope'
import { fieldsOf, type Filter, isRequired, type Row } from './filters'

type Value = string | number

/** A tab shares search and filters with the others; it may ask and end otherwise. */
interface ListTab<T> extends Partial<Pick<FilterListSettings<T>, 'request' | 'given' | 'footer'>> {
  name: string
}

export interface FilterListSettings<T> {
  /** the endpoint, or a function where fields are named or ordered otherwise. Both get `page`, every filter, `limit`. */
  request: PathTo<T[]> | ((fields: Record<string, Value>) => Promise<ReplyEnvelope<T[]>>)
  /** a text that is always in sight above the rows */
  search?: { field: string; placeholder: string }
  /** further filters, folded away */
  filters?: Filter[]
  /** the words of a button that the folded filters wait for; without it each acts at once */
  button?: string
  /** asked at that button; with false nothing is searched and the panel stays open */
  accepts?: (values: Record<string, Value>) => boolean
  /** each loads when it is first shown; the list's rows, ticks and actions are those of the one in front */
  tabs?: ListTab<T>[]
  /** the position of the tab that the list opens with, as the page's query has it; one that isn't there is left aside */
  firstTab?: string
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
  /** a row that is read again, with the marks that the screen has put on it since; without it ticks stay */
  keep?: PagedListSettings<T>['keep']
  /** what the line under the rows says, where the usual words don't do */
  footer?: Pick<PagedListSettings<T>, 'more' | 'end' | 'loading'> & { empty?: string | (() => string) }
  /** false: nothing loads until a filter is set or `reset` is called */
  firstLoad?: boolean
}

export type FilterList<T> = ReturnType<typeof useFilterList<T>>

export function useFilterList<T>({
  request,
  search,
  filters = [],
  button,
  accepts,
  tabs = [],
  firstTab,
  given = {},
  limit = 10,
  whole,
  id = (row) => (row as { id?: unknown }).id ?? row,
  mark = (row) => row,
  keep,
  footer,
  firstLoad = true,
}: FilterListSettings<T>) {
  const tab = ref(0)
  const applying = computed(() => filters.filter(({ when }) => !when || when({ ...values, ...tabs[tab.value]?.given }, tab.value)))
  const fields = [...(search ? [search.field] : []), ...filters.flatMap(fieldsOf)]
  const values = reactive<Record<string, Value>>({ ...Object.fromEntries(fields.map((field) => [field, ''])), ...given })
  /** the rows that record pickers handed back, by field */
  const chosen = reactive<Record<string, Row>>({})
  /** what the rows were asked with: further pages follow it, whatever has been entered since */
  const asked = shallowRef({ ...values })

  const missing = computed(() => applying.value.filter(isRequired).find(({ field }) => !values[field]))
  /** what to say while a filter that nothing loads without is empty */
  const lacking = computed(() => {
    const { required, caption } = missing.value ?? {}
    return !caption ? '' : typeof required === 'string' ? required : `请选择${caption}`
  })
  /** counts the wishes to choose it */
  const wishes = ref(0)
  /** Opens the chooser of what nothing loads without; false where nothing is missing. */
  function chooseMissing() {
    if (missing.value) wishes.value++
    return !!missing.value
  }

  let opened = false
  function usePane(own: Omit<ListTab<T>, 'name'>) {
    const from = own.request ?? request
    async function load(page: number): Promise<ReplyEnvelope<T[]>> {
      if (lacking.value) {
        // A page that has just opened says so in the place of its rows: nobody has done anything wrong yet.
        if (opened) toast(lacking.value)
        return { status: REFUSED, msg: lacking.value, data: [] }
      }
      const sent = whole ? { ...asked.value, ...own.given } : { page, ...asked.value, ...own.given, limit }
      const reply = await (typeof from === 'function' ? from(sent) : askRows<T>(from, sent))
      return Array.isArray(reply.data) ? { ...reply, data: reply.data.map(mark) } : reply
    }
    const words = { empty: '没有更多数据', ...footer, ...own.footer }
    return usePagedList<T>(load, {
      id,
      keep,
      whole,
      ...words,
      empty: () => notFound() || (typeof words.empty === 'function' ? words.empty() : words.empty),
    })
  }
  const panes = tabs.length ? tabs.map(usePane) : [usePane({})]
  /** Who looks for something wants to know that it isn't there, and not that there are no rows yet. */
  function notFound() {
    const wanted = String((search && asked.value[search.field]) ?? '').trim()
    if (wanted) return `没有找到“${wanted}”`
    return active.value.length ? '没有符合筛选条件的内容' : ''
  }
  const front = () => panes[tab.value] ?? panes[0]!

  /** What is entered in the panel of a list with a button is left out until `apply`. */
  const waiting = button ? filters.flatMap(fieldsOf) : []
  const reset = () => ask({ ...values, ...Object.fromEntries(waiting.map((field) => [field, asked.value[field]!])) })
  const apply = () => ask({ ...values })
  function ask(wanted: Record<string, Value>) {
    asked.value = wanted
    for (const pane of panes) if (pane !== front()) pane.clear()
    return front().reset()
  }

  watch(
    applying,
    (now, before) => {
      for (const gone of before.filter((each) => !now.includes(each))) for (const field of fieldsOf(gone)) values[field] = ''
    },
    { flush: 'sync' },
  )
  if (tabs[Number(firstTab)]) tab.value = Number(firstTab)
  // From here on: what the screen sets while it opens belongs to the first load.
  onMounted(() => {
    const acting = () => JSON.stringify(Object.entries(values).filter(([field]) => !waiting.includes(field)))
    watch(acting, reset)
    watch(tab, () => front().pageRead() || front().next(), { flush: 'post' })
    if (firstLoad) void apply()
    opened = true
  })

  /** What the list cannot do without is no filter in this sense. */
  const optional = computed(() => applying.value.filter((each) => !isRequired(each)))
  /** filters that narrow the rows */
  const active = computed(() => optional.value.filter((each) => fieldsOf(each).some((field) => asked.value[field] !== '')))
  function clearFilters() {
    for (const field of optional.value.flatMap(fieldsOf)) values[field] = ''
    if (button) void apply()
  }

  return {
    ...listInFront(front),
    reset,
    apply,
    tabs,
    tab,
    panes,
    front,
    button,
    accepts,
    lacking,
    missing,
    wishes,
    chooseMissing,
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
