import { clock } from '../core/clock'
import { done, writing } from '../core/endpoints'
import { id, refuse, required, text } from '../core/fields'
import { orderOf } from './road'
import { EquipmentWarranties, SalesLines } from './tables'

export default {
  '/api/after_sale/add_warranty': writing(
    ['sales.write', 'repairs.write'],
    '登记设备保修',
    { oog_id: id('商品'), warranty_sn: required(text('编号', { max: 100 }), '编号'), end_time: text('保修截止时长', { max: 100 }) },
    ({ oog_id, warranty_sn, end_time }, { records }) => {
      const line = records.need(SalesLines, oog_id, '没有找到这个商品')
      const known = records.first(EquipmentWarranties, { oog_id, warranty_sn })
      // The same once more is a second tap.
      if (known) return known.end_time === end_time ? done('登记成功') : refuse('这个编号已经登记过')
      const order = orderOf(records, line.order_id)
      records.add(EquipmentWarranties, {
        oog_id,
        warranty_sn,
        end_time,
        goods_name: line.goods_name,
        goods_attr: line.attr_value,
        goods_number: line.quantity,
        contacts: order.customer_name,
        mobile_phone: order.mobile_phone,
        address: order.address,
        add_time: clock.now(),
      })
      return done('登记成功')
    },
  ),
}
