import { SETTLED_TYPE } from '@/contract/finance'
import { addNumbers } from '@/contract/money'
import { isShipped } from '@/contract/sales-orders'
import { orderKey } from '../books/settlement'
import type { SoldKind } from '../books/sold-lines'
import { readOnce } from '../core/read-once'
import { noteReturn } from './returns'
import { goodsLeftOf, orderOf } from './road'
import { SalesLines } from './tables'

export default {
  type: SETTLED_TYPE.order,

  find(records, where) {
    const orderWith = readOnce((id: number) => orderOf(records, id))
    return records.find(SalesLines, { where, order: ['-id'] }).flatMap((line) => {
      const order = orderWith(line.order_id)
      if (!isShipped(order.order_status)) return []
      const { id, goods_name, unit, quantity, amount, returned, returning, goods_attr } = line
      return {
        id,
        order: orderKey(order),
        add_time: order.add_time,
        moved: order.send_time,
        goods_name,
        unit,
        quantity,
        amount,
        returned,
        returning,
        left: addNumbers(quantity, -returned, -returning),
        goodsLeft: goodsLeftOf(order),
        booked: { sale: { kind: 'salesOrder', id: order.id }, line_id: id, goods_attr, back: returned },
      }
    })
  },

  count(records, id, { returning, returned }) {
    const line = records.need(SalesLines, id)
    records.change(SalesLines, id, {
      returning: addNumbers(line.returning, returning),
      returned: addNumbers(line.returned, returned),
    })
    if (returned) noteReturn(records, line.order_id)
  },
} satisfies SoldKind
