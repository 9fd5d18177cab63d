import { endpoint, pageOf, rows } from '../core/endpoints'
import { whole } from '../core/fields'
import { CompanyCars } from './tables'

export default {
  '/api/notice/car_list': endpoint('anyone', { page: whole(), limit: whole() }, ({ page, limit }, { records }) =>
    rows(records.find(CompanyCars, pageOf(page, limit || 10))),
  ),
}
