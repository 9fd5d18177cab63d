// Ticks on completed orders with something left to collect.
import { toFen } from '@/contract/money'
import type { ListedOrder, Orders } from './orders'

export const isOwed = ({ arrears_price }: ListedOrder) => toFen(arrears_price) > 0

export const chosenOrders = ({ completed }: Orders) => completed.rows.value.filter((order) => order.isShow && isOwed(order))

export const allChosen = ({ completed }: Orders) => completed.rows.value.filter(isOwed).every((order) => order.isShow)

/** Ticks every owed order that the list shows, or clears them all. */
export function chooseAll(orders: Orders) {
  const isShow = !allChosen(orders)
  for (const order of orders.completed.rows.value.filter(isOwed)) orders.completed.change(order.id, { isShow })
}
