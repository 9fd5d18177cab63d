import { computed } from 'vue'
import type { Order } from './order'

/** Whether leaving would lose something beside the goods. A new order fills some rows by itself; that is no work to lose. */
export function useChanged(order: Order, adding: boolean) {
  const terms = () => JSON.stringify({ ...order, wid: '' })
  const asItCame = terms()
  return computed(() => (adding ? !!(order.invoice_type || order.pay_period || order.purchase_note) : terms() !== asItCame))
}
