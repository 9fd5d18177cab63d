import { done, writing } from '../core/endpoints'
import { id, refuse, required, text } from '../core/fields'
import { EquipmentWarranties } from './tables'
import { soldMachine } from './warranties'

export default {
  '/api/after_sale/add_warranty': writing(
    ['sales.write', 'online.write', 'repairs.write'],
    '登记设备保修',
    { oog_id: id('商品'), warranty_sn: required(text('编号', { max: 100 }), '编号'), end_time: text('保修截止时长', { max: 100 }) },
    ({ oog_id, warranty_sn, end_time }, { records }) => {
      const machine = soldMachine(records, oog_id) ?? refuse('没有找到这个商品')
      const known = records.first(EquipmentWarranties, { oog_id, warranty_sn })
      // The same once more is a second tap.
      if (known) return known.end_time === end_time ? done('登记成功') : refuse('这个编号已经登记过')
      records.add(EquipmentWarranties, { oog_id, warranty_sn, end_time, ...machine })
      return done('登记成功')
    },
  ),
}
