import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { id, number, refuse, required, text } from '../core/fields'
import { placeFields, placeOf } from './places'
import { ClockPoints } from './tables'

export default {
  '/api/admin/clock_set_list': endpoint('anyone', {}, (_, { records }) => rows(records.find(ClockPoints, { order: ['id'] }))),

  '/api/admin/clock_set_info': endpoint('office.read', { id: id('打卡点') }, ({ id }, { records }) => found(records.need(ClockPoints, id))),

  '/api/admin/clock_set': writingOnce(
    'office.write',
    addOrEdit('打卡点'),
    {
      id: id('打卡点'),
      ...placeFields,
      address: text('打卡点地址'),
      name: required(text('打卡点名称', { max: 50 }), '打卡点名称'),
      distance_use: number('有效距离'),
    },
    ({ id, name, address, distance_use = 0, ...sent }, { records }) => {
      if (distance_use <= 0) refuse('有效距离必须大于0')
      const saved = records.save(ClockPoints, id, { ...placeOf(sent, '请选择打卡点的位置'), name, address, distance_use })
      return done('保存成功', 1, { id: saved.id })
    },
  ),

  '/api/admin/clock_set_del': writing('office.write', '删除打卡点', { id: id('打卡点') }, ({ id }, { records }) => {
    records.remove(ClockPoints, records.need(ClockPoints, id).id)
    return done('删除成功')
  }),
}
