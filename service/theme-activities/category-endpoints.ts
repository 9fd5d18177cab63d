import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { type Field, id, ids, oneOf, refuse, required, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import { ThemeActivities, ThemeActivityCategories as Categories } from './tables'

const sortNumber: Field<string> = (value, name) => text('排序')(value, name) && String(whole('排序')(value, name))

export default {
  '/api/theme_activity/cate_list': endpoint('anyone', { page: paging() }, ({ page }, { records }) =>
    rows(records.find(Categories, { order: ['sort_order', '-id'], ...page })),
  ),

  '/api/theme_activity/cate_info': endpoint('marketing.read', { cate_id: id() }, ({ cate_id }, { records }) =>
    found(records.need(Categories, cate_id)),
  ),

  '/api/theme_activity/addEditCate': writingOnce(
    'marketing.write',
    addOrEdit('主题活动分类'),
    {
      cate_id: id(),
      cate_name: required(text('分类名称', { max: 60 }), '分类名称'),
      cate_desc: text('分类简介'),
      sort_order: sortNumber,
      is_show: oneOf(['', '0', '1'], '状态'),
    },
    ({ cate_id, is_show, ...sent }, { records }) => {
      const category = records.save(Categories, cate_id, { ...sent, is_show: Number(is_show) })
      return done(cate_id ? '修改成功' : '添加成功', 1, { cate_id: category.cate_id })
    },
  ),

  '/api/theme_activity/batchDelCat': writing(
    'marketing.write',
    '删除主题活动分类',
    { cate_id: required(ids('分类'), '分类') },
    (sent, { records }) => {
      for (const cate_id of new Set(sent.cate_id)) {
        if (records.count(ThemeActivities, { cate_id })) refuse('该分类下还有活动，不能删除')
        records.remove(Categories, records.need(Categories, cate_id).cate_id)
      }
      return done('删除成功')
    },
  ),
}
