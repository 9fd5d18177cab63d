// The categories of expenses. Whoever asks for money back names one; finance keeps them.
import { done, endpoint, rows, writing } from '../core/endpoints'
import { id, refuse, required, text } from '../core/fields'
import { ExpenseCategories } from './tables'

export default {
  '/api/finance/expenses_cate': endpoint('anyone', {}, (_, { records }) => rows(records.find(ExpenseCategories, { order: ['id'] }))),

  '/api/finance/expenses_cate_add': writing(
    'finance.write',
    '新增费用类别',
    { cate_name: required(text('费用类别名称', { max: 30 }), '费用类别名称') },
    ({ cate_name }, { records }) => {
      // The name is looked up before the record is added, so the same name sent twice is refused
      // and does not make a second category.
      if (records.first(ExpenseCategories, { cate_name })) refuse('该费用类别已存在')
      return done('添加成功', 1, records.add(ExpenseCategories, { cate_name }).id)
    },
  ),

  '/api/finance/expenses_cate_del': writing('finance.write', '删除费用类别', { id: id() }, (sent, { records }) => {
    // The lookup comes first: an unknown id stops there, and the removal gets the id of a category
    // that was found.
    records.remove(ExpenseCategories, records.need(ExpenseCategories, sent.id).id)
    return done('删除成功')
  }),
}
