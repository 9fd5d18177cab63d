import { VEHICLE_COSTS } from '@/contract/approvals'
import type { Furnishing } from '../core/furnishing'
import { ExpenseCategories } from '../finance/tables'

export default (({ give }) => {
  for (const cate_name of VEHICLE_COSTS) give(ExpenseCategories, [{ cate_name }], { cate_name })
}) satisfies Furnishing
