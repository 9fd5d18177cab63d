// Categories and brands, as choices and as trees.
import { endpoint, rows } from '../core/endpoints'
import { id, text } from '../core/fields'
import { Brands, GoodsCategories, ShopCategories } from './tables'

interface Branch {
  cat_id: number
  cat_name: string
  parent_id: number
  son: Branch[]
}

function treeOf(categories: { cat_id: number; cat_name: string; parent_id: number }[], parent = 0): Branch[] {
  return categories
    .filter(({ parent_id }) => parent_id === parent)
    .map(({ cat_id, cat_name, parent_id }) => ({ cat_id, cat_name, parent_id, son: treeOf(categories, cat_id) }))
}

/** Keeps a category with all below it when its name fits, else the way to those that do. */
const named = (branches: Branch[], name: string): Branch[] =>
  branches.flatMap((branch) => {
    if (branch.cat_name.includes(name)) return branch
    const son = named(branch.son, name)
    return son.length ? { ...branch, son } : []
  })

/** A category comes before its sub-categories, a whole branch before the next. */
const flat = (branches: Branch[]): Omit<Branch, 'son'>[] => branches.flatMap(({ son, ...category }) => [category, ...flat(son)])

const brands = endpoint({}, (_, { records }) =>
  rows(
    records.find(Brands, { order: ['sort', 'id'] }).map(({ brand_id, brand_name, brand_logo }) => ({ brand_id, brand_name, brand_logo })),
  ),
)

export default {
  '/api/order/get_brand': brands,
  '/api/Category/brand_list': brands,

  '/api/order/get_goods_cate': endpoint({ cat_name: text() }, ({ cat_name }, { records }) =>
    rows(named(treeOf(records.find(GoodsCategories, { order: ['sort', 'id'] })), cat_name)),
  ),
  '/api/Category/cate_list': endpoint({}, (_, { records }) => rows(flat(treeOf(records.find(GoodsCategories, { order: ['sort', 'id'] }))))),

  '/api/Category/supplier_cate_list': endpoint({}, (_, { records }) =>
    rows(flat(treeOf(records.find(ShopCategories, { order: ['sort', 'id'] })))),
  ),
  '/api/Category/get_category': endpoint({ cat_id: id() }, ({ cat_id }, { records }) =>
    rows(records.find(ShopCategories, { where: { parent_id: cat_id }, order: ['sort', 'id'] })),
  ),
}
