// Looks for orders in every state.
import { computed, reactive, watch } from 'vue'
import { byChoice, byDates, type Row } from '@/app/controls/filter-list/filters'
import { usePagedList } from '@/app/controls/paged-list/paged-list'
import { byCustomer } from '@/app/pickers/filter-list/records'
import { askService } from '@/app/shell/request'
import { OFFLINE_ORDER_STATUS, ORDER_STATE } from '@/contract/sales-orders'
import type { ListedOrder, Orders } from './orders'

const { waits, passed, shipped, done, refused } = ORDER_STATE
const STATES = [
  { value: '', name: '全部' },
  ...[waits, passed, shipped, done, refused].map((state) => ({ value: String(state), name: OFFLINE_ORDER_STATUS[state] })),
]

/** A customer alone narrows the lists by state; any further wish brings the results of a search in their place. */
export function useOrderSearch({ narrow }: Orders) {
  const values = reactive<Record<string, string | number>>({
    order_status: '',
    customerid: '',
    start_time: '',
    end_time: '',
    goods_name: '',
  })
  const chosen = reactive<Record<string, Row>>({})
  const filters = [byChoice('order_status', '订单状态', STATES), byCustomer({ field: 'customerid' }), byDates()]
  const list = usePagedList<ListedOrder>((page) => askService('/api/order/get_list', { page, ...values }), {
    id: (row) => row.id,
    empty: '没有找到订单，换个条件试试',
  })
  const searching = computed(() => !!(values.order_status || values.start_time || values.end_time || values.goods_name))
  watch(values, () => (searching.value ? void list.reset() : list.clear()))
  watch(() => String(values.customerid ?? ''), narrow)
  const active = computed(() => [values.order_status, values.customerid, values.start_time || values.end_time].filter(Boolean).length)
  return { ...list, filters, values, chosen, searching, active }
}
