// The orders of a list page: one paged list for each state, and what is ticked in them.
import { type Ref, ref } from 'vue'
import { usePagedList } from '@/app/controls/paged-list/paged-list'
import { isCut } from '@/app/pickers/goods-lines/all-lines'
import { modal } from '@/app/platform/dialogs'
import type { Query } from '@/app/platform/page-stack'
import { askService, type Path, type Sent } from '@/app/shell/request'
import { asSeen } from '@/app/shell/seen'
import { DECISION } from '@/contract/books'
import { isEditedSince, REFUSED, type ReplyEnvelope, type Reviewed } from '@/contract/envelope'
import { addNumbers } from '@/contract/money'
import { OFFLINE_ORDER_STATUS, type OfflineOrderRow, ORDER_STATE, type OrderGoodsLine, type OrderState } from '@/contract/sales-orders'

/** A goods line with its tick: it is to be received or returned. */
export type ListedLine = OrderGoodsLine & { back_isShow?: boolean }

/** How many of a line can still come back. */
export const returnable = ({ goods_number, back_number }: OrderGoodsLine) => addNumbers(goods_number, -back_number)

/** Goods of it have come back, and are still owed until finance has passed their return. */
export const comesBack = ({ returning }: OrderGoodsLine) => returning > 0

/** Its return can be decided here; a return bill is decided as a whole, among its like. */
export const returnWaits = ({ is_back }: OrderGoodsLine) => String(is_back) === String(DECISION.waits)

export interface ListedOrder extends OfflineOrderRow {
  goods_info: ListedLine[]
  /** ticked to be received or returned as a whole */
  back_isShow?: boolean
  /** ticked to be paid for */
  isShow?: boolean
}

type OrderTab = ReturnType<typeof useTab>

/** An empty tab says how orders come into it. */
const ARRIVING: Partial<Record<OrderState, string>> = {
  [ORDER_STATE.waits]: '新开的订单在这里等待审核',
  [ORDER_STATE.passed]: '订单审核通过后在这里发货',
  [ORDER_STATE.shipped]: '订单发货后在这里确认收货',
  [ORDER_STATE.done]: '订单确认收货后在这里收款',
}

function useTab(state: OrderState) {
  /** whose orders the first page was asked for; the next pages follow it */
  const customerid = ref('')
  const count = ref<number>()
  const list = usePagedList<ListedOrder>(
    async (page) => {
      const reply = await askService('/api/order/get_list', {
        order_status: String(state),
        page: String(page),
        customerid: customerid.value,
      })
      if (page === 1) count.value = (reply as ReplyEnvelope & { count?: number }).count
      return reply
    },
    { id: (row) => row.id, keep: keepTicks, empty: `没有数据了...${ARRIVING[state]}`, end: '没有数据了...', more: '上拉加载更多' },
  )
  return {
    ...list,
    name: OFFLINE_ORDER_STATUS[state],
    count,
    customerid,
    load(customer: string | number = '') {
      customerid.value = String(customer)
      return list.reset()
    },
  }
}

function readRows(json: string | undefined): ListedOrder[] | undefined {
  try {
    const rows: unknown = JSON.parse(json ?? '')
    return Array.isArray(rows) ? rows : undefined
  } catch {
    return
  }
}

function keepTicks(order: ListedOrder, { isShow, back_isShow, goods_info }: ListedOrder): ListedOrder {
  const ticked = new Map(goods_info.filter((line) => line.back_isShow).map((line) => [line.id, line]))
  const lines = order.goods_info.map((line) => ({ ...line, back_isShow: ticked.delete(line.id) }))
  return { ...order, isShow, back_isShow, goods_info: isCut(order) ? [...lines, ...ticked.values()] : lines }
}

/** `customer` narrows the completed orders, whatever the others show. */
export function useOrders(customer: Ref<string>) {
  const written = useTab(ORDER_STATE.waits)
  const passed = useTab(ORDER_STATE.passed)
  const shipped = useTab(ORDER_STATE.shipped)
  const completed = useTab(ORDER_STATE.done)

  return {
    /** Loads the lists as a page opens. The return form gives the shipped orders back with their ticks. */
    open({ page_not_pass, list_not_pass }: Query) {
      void written.load()
      const handedBack = readRows(list_not_pass)
      if (handedBack) shipped.restore(handedBack, Number(page_not_pass) || 1)
      else void shipped.load()
      void passed.load()
      void completed.load(customer.value)
    },
    written,
    passed,
    shipped,
    completed,
    /** why an order came back; it stands there again for the next one */
    reason: ref(''),
    tabs: [written, passed, shipped, completed],
    /** Reads lists again, in place. */
    reload(...wanted: OrderTab[]) {
      for (const tab of wanted) void tab.refresh()
    },
    /** Shows the orders of one customer in all lists, or everybody's. */
    narrow(customerid: string) {
      for (const tab of [written, shipped, passed, completed]) void tab.load(customerid)
    },
  }
}
export type Orders = ReturnType<typeof useOrders>

/**
 * Asks for a change of what the user sees, shows what the service says about it, and has the lists loaded again, whatever it said.
 * False when the same may be sent again: what was typed for it stays.
 */
export async function carryOut<P extends Path>(
  seen: Reviewed & { order_sn?: string },
  path: P,
  fields: Sent<P>,
  reload: () => void,
): Promise<boolean> {
  const reply = await asSeen(seen, () => askService(path, fields))
  // By then the user may be at the next order.
  void modal({ title: seen.order_sn, content: reply.msg, cancel: false })
  reload()
  return reply.status !== REFUSED || isEditedSince(reply)
}
