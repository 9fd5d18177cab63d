import { endpoint, rows } from '../core/endpoints'
import { paging } from '../core/paging'
import { CompanyCars } from './tables'

export default {
  '/api/notice/car_list': endpoint('anyone', { page: paging() }, ({ page }, { records }) => rows(records.find(CompanyCars, page))),
}
