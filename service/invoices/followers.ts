// An order that has been invoiced is not deleted: its invoice would be left alone.
import { INVOICE_SIDE } from '@/contract/invoices'
import type { Follower } from '../books/followers'
import { refuse } from '../core/fields'
import { SalesOrders } from '../sales-orders/tables'
import { Invoices } from './tables'

export default {
  sale(records, sales_id) {
    if (!records.get(SalesOrders, sales_id) && records.first(Invoices, { side: INVOICE_SIDE.issued, order_id: sales_id }))
      refuse('订单已经开票，不能删除')
  },
  arrival() {},
} satisfies Follower
