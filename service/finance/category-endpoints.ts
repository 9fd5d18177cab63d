// The categories of expenses. Whoever asks for money back names one; finance keeps them.
import { VEHICLE_COSTS } from '@/contract/approvals'
import { done, endpoint, rows, writing } from '../core/endpoints'
import { id, refuse, required, text } from '../core/fields'
import { demand } from '../core/rights'
import { ExpenseCategories } from './tables'

export default {
  '/api/finance/expenses_cate': endpoint('anyone', {}, (_, { records }) => rows(records.find(ExpenseCategories, { order: ['id'] }))),

  '/api/finance/expenses_cate_add': writing(
    'finance.write',
    '新增费用类别',
    { cate_name: required(text('费用类别名称', { max: 30 }), '费用类别名称') },
    ({ cate_name }, call) => {
      const { records } = call
      // A request for a vehicle cannot be sent without its cost categories: whoever writes one brings a deleted one back.
      if (!VEHICLE_COSTS.includes(cate_name)) demand(call, 'finance.write')
      if (records.first(ExpenseCategories, { cate_name })) refuse('该费用类别已存在')
      return done('添加成功', 1, records.add(ExpenseCategories, { cate_name }).id)
    },
  ),

  '/api/finance/expenses_cate_del': writing('finance.write', '删除费用类别', { id: id() }, (sent, { records }) => {
    records.remove(ExpenseCategories, records.need(ExpenseCategories, sent.id).id)
    return done('删除成功')
  }),
}
