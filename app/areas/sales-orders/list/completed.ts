// Ticks on completed orders with something left to collect.
import { toFen } from '@/contract/money'
import type { ListedOrder, Orders } from './orders'

/** One receipt form at a time holds an order. */
export const isOpen = ({ arrears_price, two_pay }: ListedOrder) => toFen(arrears_price) > 0 && !two_pay

export const openOrders = ({ completed }: Orders) => completed.rows.value.filter(isOpen)
export const chosenOrders = (orders: Orders) => openOrders(orders).filter((order) => order.isShow)
export const allChosen = (orders: Orders) => openOrders(orders).every((order) => order.isShow)

/** Ticks every owed order that the list shows, or clears them all. */
export function chooseAll(orders: Orders) {
  const isShow = !allChosen(orders)
  for (const order of openOrders(orders)) orders.completed.mark(order.id, { isShow })
}
