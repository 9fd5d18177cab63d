// The uses of the company's cars are requests that were approved.
import { INVOICING_TYPES, REQUEST_KIND, REQUEST_STATE } from '@/contract/approvals'
import type { CarUseGroup, CarUseRecord } from '@/contract/cars'
import { moneyText, toFen, yuan } from '@/contract/money'
import { days, endpoint, rows } from '../core/endpoints'
import { day, id } from '../core/fields'
import { paging } from '../core/paging'
import { ApprovalRequests, type StoredRequest } from './tables'

/**
 * Flattens a stored request into one row of the list. What the applicant left out of `own` becomes
 * an empty text, and so does an invoicing type without a known name.
 */
function useOf({ id, add_time, user_name, reson, amount, costs, own, pay_log }: StoredRequest): CarUseRecord {
  // The log can hold entries that paid nothing, so the last one with `is_pay` set counts. Without
  // one, the three payment fields stay empty.
  const payment = pay_log.findLast(({ is_pay }) => is_pay)
  // Kinds of cost with no money are left out of `stype`: '0.00' is 0 fen and falls away.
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
  /** Each request is a group of its own, so that a full page has as many groups as were asked for. */
  '/api/notice/use_car_list': endpoint(
    ['delivery.read', 'office.read'],
    { page: paging(), start_time: day('开始日期'), end_time: day('结束日期'), user_id: id('申请人') },
    ({ page, start_time, end_time, user_id }, { records }) => {
      const approved = { general_type: REQUEST_KIND.vehicle, state: REQUEST_STATE.approved }
      // Without an applicant, `user_id` becomes undefined instead of being sought as a value.
      const where = { ...approved, user_id: user_id || undefined, add_time: days(start_time, end_time) }
      // The id decides between requests of the same time, so that their order stays the same from
      // page to page.
      const requests = records.find(ApprovalRequests, { where, order: ['-add_time', '-id'], ...page })
      return rows(requests.map((request): CarUseGroup => ({ id: request.id, log_list: [useOf(request)] })))
    },
  ),
}
