import type { SupplierCategory } from '@/contract/suppliers'
import { Suppliers } from '../books/tables/parties'
import { addOrEdit, done, endpoint, rows, writing } from '../core/endpoints'
import { id, refuse, required, text, whole } from '../core/fields'
import { SupplierCategories } from './tables'

export default {
  '/api/suppliers/cat_list': endpoint('anyone', {}, (_, { records }) => {
    const counts = new Map(records.totals(Suppliers, { by: ['cat_id'] }).map(({ cat_id, count }) => [cat_id, count]))
    const categories = records.find(SupplierCategories, { order: ['sort', 'id'] })
    return rows(categories.map((category): SupplierCategory => ({ ...category, number: counts.get(category.cat_id) ?? 0 })))
  }),

  '/api/suppliers/add_edit_cat': writing(
    'purchasing.write',
    addOrEdit('供货商分类'),
    { cat_id: id('分类'), cat_name: required(text('分类名', { max: 30 }), '分类名'), cat_desc: text('分类描述'), sort: whole('排序') },
    ({ cat_id, ...fields }, { records }) => {
      if (records.count(SupplierCategories, { cat_name: fields.cat_name, id: { not: cat_id } })) refuse('已有同名的分类')
      return done(cat_id ? '修改成功' : '添加成功', 1, { cat_id: records.save(SupplierCategories, cat_id, fields).cat_id })
    },
  ),

  // Its suppliers stay, without a category.
  '/api/suppliers/remove_cat': writing('purchasing.write', '删除供货商分类', { cat_id: id('分类') }, ({ cat_id }, { records }) => {
    records.need(SupplierCategories, cat_id)
    for (const { suppliers_id } of records.find(Suppliers, { where: { cat_id } })) records.change(Suppliers, suppliers_id, { cat_id: 0 })
    records.remove(SupplierCategories, cat_id)
    return done('删除成功')
  }),
}
