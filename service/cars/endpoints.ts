import { INVOICING_TYPES, REQUEST_KIND, REQUEST_STATE } from '@/contract/approvals'
import type { CarUseGroup, CarUseRecord } from '@/contract/cars'
import { moneyText, toFen, yuan } from '@/contract/money'
import { ApprovalRequests, type StoredRequest } from '../approvals/tables'
import { addOrEdit, days, done, endpoint, found, rows, writingOnce } from '../core/endpoints'
import { day, id, refuse, required, text } from '../core/fields'
import { paging } from '../core/paging'
import { refuseUnknown } from '../core/references'
import { Accounts } from '../core/session'
import { CompanyCars } from './tables'

const short = (label: string) => text(label, { max: 30 })

/** "粤B·6K218" and "粤b 6k218" are one plate. */
const bare = (plate: string) => plate.replace(/[\s·.-]/g, '').toUpperCase()

function useOf({ id, add_time, user_name, reson, amount, costs, own, pay_log }: StoredRequest): CarUseRecord {
  const payment = pay_log.findLast(({ is_pay }) => is_pay)
  const spent = costs.filter(({ money }) => toFen(money))
  return {
    id,
    add_time,
    user_name,
    reson,
    car_number: own.car_number ?? '',
    invoicing_type: INVOICING_TYPES[own.invoicing_type ?? ''] ?? '',
    star_mileage: own.star_mileage ?? '',
    end_mileage: own.end_mileage ?? '',
    refueling: own.refueling ?? '',
    bx_money: yuan(amount),
    stype: spent.map(({ cate_name, money }) => `${cate_name} ${moneyText(money)}`).join('，'),
    overhaul_time: own.overhaul_time ?? '',
    maintenance_time: own.maintenance_time ?? '',
    car_audit_time: own.car_audit_time ?? '',
    apply_pay_time: payment?.pay_time ?? '',
    apply_payer: payment?.payer ?? '',
    pay_name: payment?.pay_name ?? '',
  }
}

export default {
  /** Anybody may ask for a car, and chooses it from this list. */
  '/api/notice/car_list': endpoint('anyone', { page: paging() }, ({ page }, { records }) => rows(records.find(CompanyCars, page))),

  '/api/notice/car_info': endpoint('delivery.read', { id: id('车辆') }, ({ id }, { records }) => {
    const car = records.need(CompanyCars, id)
    return found({ ...car, user_name: records.get(Accounts, car.user_id)?.user_name ?? '' })
  }),

  '/api/notice/car_add': writingOnce(
    'delivery.write',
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

  /** Each request is a group of its own, so that a full page has as many groups as were asked for. */
  '/api/notice/use_car_list': endpoint(
    'delivery.read',
    { page: paging(), start_time: day('开始日期'), end_time: day('结束日期'), user_id: id('申请人') },
    ({ page, start_time, end_time, user_id }, { records }) => {
      const approved = { general_type: REQUEST_KIND.vehicle, state: REQUEST_STATE.approved }
      const where = { ...approved, user_id: user_id || undefined, add_time: days(start_time, end_time) }
      const requests = records.find(ApprovalRequests, { where, order: ['-add_time', '-id'], ...page })
      return rows(requests.map((request): CarUseGroup => ({ id: request.id, log_list: [useOf(request)] })))
    },
  ),
}
