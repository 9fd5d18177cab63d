// The category tree. A category's customers are those in it and in everything below it.
import { type CustomerCategory as CategoryRow, NO_CATEGORY } from '@/contract/customers'
import { yuan } from '@/contract/money'
import { owedByCustomers } from '../books/standing'
import { refuse } from '../core/fields'
import { among, type Records, type Where } from '../core/store'
import { CategoryPlaces, CustomerCategories, type CustomerCategory } from './tables'

const LEVELS = 3

export const childrenOf = (records: Records, parent_id: number): CustomerCategory[] =>
  records.find(CustomerCategories, { where: { parent_id }, order: ['id'] })

/** The category and all below it. */
const branch = (records: Records, cat_id: number): number[] =>
  cat_id ? [cat_id, ...childrenOf(records, cat_id).flatMap((child) => branch(records, child.cat_id))] : [0]

const placesIn = (records: Records, cat_id: number) => ({ cat_id: branch(records, cat_id) })

export const inCategory = (records: Records, cat_id: number): Where => ({
  id: among(CategoryPlaces, 'customer_id', placesIn(records, cat_id)),
})

export const countIn = (records: Records, cat_id: number): number =>
  records.variety(CategoryPlaces, 'customer_id', placesIn(records, cat_id))

const categoryRow = (records: Records, { cat_id, cat_name }: Pick<CustomerCategory, 'cat_id' | 'cat_name'>): CategoryRow => ({
  cat_id,
  cat_name,
  total: countIn(records, cat_id),
  arrears_price: yuan(owedByCustomers(records, inCategory(records, cat_id))),
})

/** The categories under one, with those further down when `below` says so. The top level ends with the customers in no category. */
export function categoryRows(records: Records, parent_id: number, below = false): CategoryRow[] {
  const found = childrenOf(records, parent_id).map((category) => ({
    ...categoryRow(records, category),
    ...(below && { child_cate: categoryRows(records, category.cat_id, true) }),
  }))
  const rest = parent_id ? undefined : categoryRow(records, NO_CATEGORY)
  return rest && (found.length || rest.total) ? [...found, rest] : found
}

const height = (records: Records, cat_id: number): number =>
  1 + Math.max(0, ...childrenOf(records, cat_id).map((child) => height(records, child.cat_id)))

function depth(records: Records, cat_id: number): number {
  if (!cat_id) return 0
  const category = records.need(CustomerCategories, cat_id, '没有找到上级分类')
  return 1 + depth(records, category.parent_id)
}

/** Refuses a place under `parent_id` that would close a circle or make a fourth level. */
export function checkParent(records: Records, parent_id: number, moved?: number) {
  if (moved && branch(records, moved).includes(parent_id)) refuse('不能移动到自己或自己的子分类下')
  if (depth(records, parent_id) + (moved ? height(records, moved) : 1) > LEVELS) refuse(`客户分类最多${LEVELS}级`)
}
