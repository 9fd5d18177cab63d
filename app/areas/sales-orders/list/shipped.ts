// Ticks on shipped orders: for receiving several at once, and for the return form.
import { allSold } from '@/app/pickers/goods-lines/all-lines'
import { confirm, modal, toast } from '@/app/platform/dialogs'
import { askService } from '@/app/shell/request'
import { asSeen } from '@/app/shell/seen'
import type { ListedLine, ListedOrder, Orders } from './orders'

/** Ticks the whole order, or clears it. */
export async function tickOrder({ shipped }: Orders, order: ListedOrder) {
  const back_isShow = !order.back_isShow
  const lines = await allSold(order)
  shipped.mark(order.id, { back_isShow, goods_count: lines.length, goods_info: lines.map((line) => ({ ...line, back_isShow })) })
}

/** A line without its tick is no whole order any more; the last tick alone does not make one. */
export function tickLine({ shipped }: Orders, order: ListedOrder, { id, back_isShow }: ListedLine) {
  shipped.mark(order.id, {
    back_isShow: !back_isShow && order.back_isShow,
    goods_info: order.goods_info.map((line) => (line.id === id ? { ...line, back_isShow: !back_isShow } : line)),
  })
}

export const tickedOrders = ({ shipped }: Orders) => shipped.rows.value.filter((order) => order.goods_info.some((line) => line.back_isShow))

/** Receives every order with a tick, each as a whole and with its own answer. */
export async function receiveTicked(orders: Orders) {
  const ticked = tickedOrders(orders)
  if (!ticked.length) return toast('还未选择任何商品')
  if (!(await confirm('确定批量收货吗？'))) return
  const replies = await Promise.allSettled(
    ticked.map(async (order) => {
      const { msg } = await asSeen(order, () => askService('/api/order/confirm_order', { id: order.id }))
      void modal({ content: msg, cancel: false })
    }),
  )
  if (replies.some(({ status }) => status === 'fulfilled')) orders.reload(orders.shipped, orders.completed)
}
