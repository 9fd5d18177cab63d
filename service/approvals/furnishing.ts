import { VEHICLE_COSTS } from '@/contract/approvals'
import type { Furnishing } from '../core/furnishing'
import { ExpenseCategories } from '../finance/tables'

// Only finance adds categories, and nobody asks for money without one.
const USUAL = ['差旅费', '招待费', '办公用品', '运费', '货款'].map((cate_name) => ({ cate_name }))

export default (({ give }) => {
  give(ExpenseCategories, USUAL)
  for (const cate_name of VEHICLE_COSTS) give(ExpenseCategories, [{ cate_name }], { cate_name })
}) satisfies Furnishing
