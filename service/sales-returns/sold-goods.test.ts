/*
 * Follows one order through the search for returnable goods: nothing is found before it is
 * shipped, both lines afterwards, and less once a return is asked for. The steps share one order
 * and depend on their sequence.
 */
import { expect, test } from 'vitest'
import { ask, customerid, rows } from '../sales-orders/fixture'

test('what a customer may return is what was shipped and has not come back yet', () => {
  const line = ({ gid, goods_attr, id }: (typeof rows)[0]) => `${gid}_3_90_${goods_attr}_x__${id}_10_0_0`
  const order = ask<{ id: number }>('/api/order/add', { goods_list: rows.map(line).join(','), customerid, cash_type: 2, no_audit: 1 })
  const find = (fields: object = {}) =>
    ask<{ id: number; goods_attr_id: number }[]>('/api/beginning/search_back_goods_sale', { customer_id: customerid, page: 1, ...fields })
  expect(find()).toMatchObject({ status: 0, data: [] })
  ask('/api/order/send_order', { id: order.data.id })
  expect(find().data).toHaveLength(2)

  const sold = find({ select_wid: rows[0].wid }).data.find((each) => each.goods_attr_id === rows[0].goods_attr)!
  expect(sold).toMatchObject({ customer_id: customerid, wid: rows[0].id, w_id: rows[0].wid, goods_number: 3, total_price: '27.00' })
  // Asking is enough to lower what is left from 3 to 2, as nobody has decided on this return yet.
  ask('/api/order/back_order', { back_list: `${sold.id}_1_9_5_${rows[0].wid}__`, apply_remarke: '' })
  expect(find().data).toContainEqual({ ...sold, goods_number: 2, total_price: '18.00' })
  // Two rows fit on page one, so page two is empty.
  for (const none of [{ page: 2 }, { order_sn: 'none' }, { goods_attr: 'none' }]) expect(find(none).data).toEqual([])
})
