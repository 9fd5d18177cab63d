import { addOrEdit, done, endpoint, found, rows, writingOnce } from '../core/endpoints'
import { id, refuse, required, text } from '../core/fields'
import { paging } from '../core/paging'
import { refuseUnknown } from '../core/references'
import { Accounts } from '../core/session'
import { CompanyCars } from './tables'

const short = (label: string) => text(label, { max: 30 })

/** "粤B·6K218" and "粤b 6k218" are one plate. */
const bare = (plate: string) => plate.replace(/[\s·.-]/g, '').toUpperCase()

export default {
  /** Anybody may ask for a car, and chooses it from this list. */
  '/api/notice/car_list': endpoint('anyone', { page: paging() }, ({ page }, { records }) => rows(records.find(CompanyCars, page))),

  '/api/notice/car_info': endpoint(['delivery.read', 'office.read'], { id: id('车辆') }, ({ id }, { records }) => {
    const car = records.need(CompanyCars, id)
    return found({ ...car, user_name: records.get(Accounts, car.user_id)?.user_name ?? '' })
  }),

  '/api/notice/car_add': writingOnce(
    ['delivery.write', 'sales.ship', 'office.write'],
    addOrEdit('车辆'),
    {
      car_id: id('车辆'),
      car_number: required(short('车牌号'), '车牌号'),
      user_id: required(id('管理员'), '管理员'),
      star_mileage: short('起始里程'),
      end_mileage: short('截止里程'),
      overhaul_time: short('检修时间'),
      maintenance_time: short('保养时间'),
      car_audit_time: short('车审时间'),
    },
    ({ car_id, ...car }, { records }) => {
      refuseUnknown(records, Accounts, '管理员', car.user_id, records.get(CompanyCars, car_id)?.user_id)
      const others = records.find(CompanyCars, { where: { id: { not: car_id } } })
      if (others.some(({ car_number }) => bare(car_number) === bare(car.car_number))) refuse('车牌号已存在')
      return done('保存成功', 1, { id: records.save(CompanyCars, car_id, car).id })
    },
  ),
}
