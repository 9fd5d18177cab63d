import { done, writing } from '../core/endpoints'
import { id, refuse, required, text } from '../core/fields'
import type { Records } from '../core/store'
import { OnlineLines, OnlineOrders } from '../online-orders/tables'
import { orderOf } from './road'
import { EquipmentWarranties, FIRST_LINE, SalesLines } from './tables'

/** The line's id tells whether staff sold it or the web shop did. */
function sold(records: Records, id: number) {
  const online = id < FIRST_LINE
  const line = (online ? records.get(OnlineLines, id) : records.get(SalesLines, id)) ?? refuse('没有找到这个商品')
  const order = online ? records.need(OnlineOrders, line.order_id) : orderOf(records, line.order_id)
  return { line, order, contacts: 'consignee' in order ? order.consignee : order.customer_name }
}

export default {
  '/api/after_sale/add_warranty': writing(
    ['sales.write', 'online.write', 'repairs.write'],
    '登记设备保修',
    { oog_id: id('商品'), warranty_sn: required(text('编号', { max: 100 }), '编号'), end_time: text('保修截止时长', { max: 100 }) },
    ({ oog_id, warranty_sn, end_time }, { records }) => {
      const { line, order, contacts } = sold(records, oog_id)
      const known = records.first(EquipmentWarranties, { oog_id, warranty_sn })
      // The same once more is a second tap.
      if (known) return known.end_time === end_time ? done('登记成功') : refuse('这个编号已经登记过')
      records.add(EquipmentWarranties, {
        oog_id,
        warranty_sn,
        end_time,
        goods_name: line.goods_name,
        goods_attr: line.attr_value,
        goods_number: line.quantity,
        contacts,
        mobile_phone: order.mobile_phone,
        address: order.address,
        // The day of the sale, from which a warranty counts.
        add_time: order.add_time,
      })
      return done('登记成功')
    },
  ),
}
