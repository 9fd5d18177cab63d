import { done, endpoint, rows, writing, writingOnce } from '../core/endpoints'
import { id, ignored, ids, oneOf, refuse, required, text, whole } from '../core/fields'
import { categoryRows, checkParent, childrenOf, countIn } from './categories'
import { fileCustomer } from './register'
import { CustomerCategories } from './tables'

const categoryName = required(text('分类名', { max: 30 }), '分类名')

export default {
  // Without a parent the top level is asked for; 未分类, which is 0, has no children. `all` brings those further down along.
  '/api/custom/get_cate_customer': endpoint('anyone', { parent_id: text(), all: whole() }, ({ parent_id, all }, { records }) =>
    rows(parent_id === '0' ? [] : categoryRows(records, Number(parent_id) || 0, all === 1)),
  ),

  '/api/custom/add_cat': writingOnce(
    'customers.write',
    '新增客户分类',
    { cat_name: categoryName, parent_id: id() },
    ({ cat_name, parent_id }, { records, about }) => {
      checkParent(records, parent_id)
      const category = records.add(CustomerCategories, { cat_name, parent_id })
      about(category.cat_id)
      return done('添加成功', 1, category)
    },
  ),

  '/api/custom/edit_cat': writing(
    'customers.write',
    '修改客户分类',
    { cat_id: required(id(), '分类'), field: oneOf(['cat_name', 'parent_id']), value: text(), parent_id: ignored },
    ({ cat_id, field, value }, { records }) => {
      if (field === 'cat_name') {
        return records.change(CustomerCategories, cat_id, { cat_name: categoryName(value, field) })
          ? done('修改成功')
          : refuse('没有找到分类')
      }
      const parent_id = id('上级分类')(value, field)
      checkParent(records, parent_id, cat_id)
      return records.change(CustomerCategories, cat_id, { parent_id }) ? done('成功') : refuse('没有找到分类')
    },
  ),

  '/api/custom/remove_cat': writing('customers.write', '删除客户分类', { cat_id: required(id(), '分类') }, ({ cat_id }, { records }) => {
    if (countIn(records, cat_id)) refuse('请先转移该分类下的客户再进行删除')
    if (childrenOf(records, cat_id).length) refuse('请先删除该分类下的子分类')
    return records.remove(CustomerCategories, cat_id) ? done('删除成功') : refuse('没有找到分类')
  }),

  '/api/custom/edit_cat_custom': writing(
    'customers.write',
    '调整客户所属分类',
    { customer_id: required(ids('客户'), '客户'), cat_id: required(ids('客户分类'), '客户分类') },
    ({ customer_id, cat_id }, { records }) => {
      for (const each of customer_id) fileCustomer(records, each, cat_id)
      return done('成功')
    },
  ),
}
