import { endpoint, pageOf, rows } from '../core/endpoints'
import { whole } from '../core/fields'
import { ThemeActivityCategories } from './tables'

export default {
  '/api/theme_activity/cate_list': endpoint('anyone', { limit: whole(), page: whole() }, ({ limit, page }, { records }) =>
    rows(records.find(ThemeActivityCategories, pageOf(page, limit || 10))),
  ),
}
