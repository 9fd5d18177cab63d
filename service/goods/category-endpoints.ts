// Categories and brands, as choices and as trees.
import { GONE, GoodsItems } from '../books/tables/goods'
import { addOrEdit, done, endpoint, rows, writing } from '../core/endpoints'
import { id, optional, refuse, required, text, whole } from '../core/fields'
import { Brands, GoodsCategories, ShopCategories } from './tables'

interface Branch {
  cat_id: number
  cat_name: string
  parent_id: number
  son: Branch[]
}

/**
 * Starts at parent 0 and calls itself for each category found. Siblings keep the order of the list
 * passed in, so callers sort first. A category whose parent is not in the list appears nowhere in
 * the tree.
 */
function treeOf(categories: { cat_id: number; cat_name: string; parent_id: number }[], parent = 0): Branch[] {
  return categories
    .filter(({ parent_id }) => parent_id === parent)
    .map(({ cat_id, cat_name, parent_id }) => ({ cat_id, cat_name, parent_id, son: treeOf(categories, cat_id) }))
}

/** Keeps a category with all below it when its name fits, else the way to those that do. */
const named = (branches: Branch[], name: string): Branch[] =>
  branches.flatMap((branch) => {
    // An empty name fits every category, so a request without one gets the whole tree.
    if (branch.cat_name.includes(name)) return branch
    const son = named(branch.son, name)
    // Where only a sub-category fits, its parent stays but loses the other children: searching for
    // B in A with B and C gives A with B.
    return son.length ? { ...branch, son } : []
  })

/** A category comes before its sub-categories, a whole branch before the next. */
const flat = (branches: Branch[]): Omit<Branch, 'son'>[] => branches.flatMap(({ son, ...category }) => [category, ...flat(son)])

/**
 * One endpoint under two paths, so both give the same brands in the same order.
 */
const brands = endpoint('anyone', {}, (_, { records }) =>
  rows(
    records.find(Brands, { order: ['sort', 'id'] }).map(({ brand_id, brand_name, brand_logo }) => ({ brand_id, brand_name, brand_logo })),
  ),
)

export default {
  '/api/order/get_brand': brands,
  '/api/Category/brand_list': brands,

  '/api/order/get_goods_cate': endpoint('anyone', { cat_name: text() }, ({ cat_name }, { records }) =>
    rows(named(treeOf(records.find(GoodsCategories, { order: ['sort', 'id'] })), cat_name)),
  ),
  '/api/Category/cate_list': endpoint('anyone', {}, (_, { records }) =>
    rows(flat(treeOf(records.find(GoodsCategories, { order: ['sort', 'id'] })))),
  ),

  '/api/Category/supplier_cate_list': endpoint('anyone', {}, (_, { records }) =>
    rows(flat(treeOf(records.find(ShopCategories, { order: ['sort', 'id'] })))),
  ),
  '/api/Category/get_category': endpoint('anyone', { cat_id: id() }, ({ cat_id }, { records }) =>
    rows(records.find(ShopCategories, { where: { parent_id: cat_id }, order: ['sort', 'id'] })),
  ),

  /** Adds a category of the web shop, or changes one. There are two levels. */
  '/api/Category/add_edit_cate': writing(
    ['goods.write', 'store.write'],
    addOrEdit('店内分类'),
    {
      cat_id: id(),
      cat_name: required(text('分类名称', { max: 30 }), '分类名称'),
      parent_id: optional(id()),
      sort_order: optional(whole('排序')),
      is_show: optional(whole('是否显示')),
      cat_pic: optional(text('广告图')),
      cat_desc: optional(text('备注')),
    },
    ({ cat_id, cat_name, parent_id, sort_order, is_show, cat_pic, cat_desc }, { records, about }) => {
      // An unknown id stops the change here; id 0 means a new category.
      const before = cat_id ? records.need(ShopCategories, cat_id) : undefined
      // A field that was not sent keeps its old value, or gets the default on a new category. With
      // `??` a sent 0 or empty text counts as a value, so `parent_id` 0 moves a category to the
      // top.
      const category = {
        cat_name,
        parent_id: parent_id ?? before?.parent_id ?? 0,
        sort: sort_order ?? before?.sort ?? 0,
        is_show: is_show ?? before?.is_show ?? 1,
        logo_url: cat_pic ?? before?.logo_url ?? '',
        note: cat_desc ?? before?.note ?? '',
      }
      const parent = category.parent_id ? records.get(ShopCategories, category.parent_id) : undefined
      // The parent must exist, stand at the top level itself and be another category. This keeps
      // the tree at two levels and free of loops.
      if (category.parent_id && (!parent || parent.parent_id || parent.cat_id === cat_id)) refuse('上级分类不正确')
      // Moving a category that has children below another would put those children on a third
      // level.
      if (parent && before && records.first(ShopCategories, { parent_id: cat_id })) refuse('该分类还有下级，不能移到其他分类下')
      const siblings = records.find(ShopCategories, { where: { parent_id: category.parent_id } })
      // Names are unique among siblings only. The category itself is left out of the comparison,
      // so it can be saved under its unchanged name.
      if (siblings.some((each) => each.cat_name === cat_name && each.cat_id !== cat_id)) refuse(`分类“${cat_name}”已存在`)
      // The id is taken from the saved row, because a new category has none before.
      about(records.save(ShopCategories, cat_id, category).cat_id)
      return done(before ? '修改成功' : '添加成功')
    },
  ),

  '/api/Category/brand_add': writing(
    'goods.write',
    '新增品牌',
    { brand_name: required(text('品牌名称', { max: 30 }), '品牌名称') },
    ({ brand_name }, { records }) => {
      if (records.first(Brands, { brand_name })) refuse(`品牌“${brand_name}”已存在`)
      // The number of brands so far serves as the sort value: with three brands the new one gets
      // 3. Where values are equal, the lists go by id.
      const { brand_id } = records.add(Brands, { brand_name, brand_logo: '', sort: records.count(Brands) })
      return done('添加成功', 0, { brand_id })
    },
  ),

  '/api/Category/brand_remove': writing('goods.write', '删除品牌', { brand_id: id() }, ({ brand_id }, { records }) => {
    // Counts goods in the recycle bin too, since they can be restored and would then need their
    // brand. Goods deleted for good do not hold it back.
    const inUse = records.count(GoodsItems, { brand_id, is_delete: { below: GONE } })
    const inBin = records.count(GoodsItems, { brand_id, is_delete: 1 })
    // The bin's share is part of the total: three listed goods and two in the bin are reported as
    // 5, of which 2 are in the bin.
    if (inUse) refuse(`还有${inUse}种商品属于该品牌，不能删除${inBin ? `，其中${inBin}种在商品回收站里` : ''}`)
    records.remove(Brands, brand_id)
    return done('删除成功', 0)
  }),
}
