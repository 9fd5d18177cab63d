import { endpoint, rows } from '../core/endpoints'
import { paging } from '../core/paging'
import { ThemeActivityCategories } from './tables'

export default {
  '/api/theme_activity/cate_list': endpoint('anyone', { page: paging() }, ({ page }, { records }) =>
    rows(records.find(ThemeActivityCategories, page)),
  ),
}
