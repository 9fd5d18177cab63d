// The ranks and categories of a company's shop street.
import { addOrEdit, done, endpoint, found, rows, writing } from '../core/endpoints'
import { flag, id, price, refuse, required, text, whole } from '../core/fields'
import { share } from './fields'
import { categoriesOf, common, rankRow, ranksOf } from './street'
import { Alliances, Ranks, StreetCategories } from './tables'

export default {
  '/api/custom/supplier_rank': endpoint('members.read', { key: text() }, ({ key }, { records }) => rows(ranksOf(records, key))),

  '/api/custom/supplier_rank_info': endpoint('members.read', { rank_id: id() }, ({ rank_id }, { records }) =>
    found(rankRow(records.need(Ranks, rank_id))),
  ),

  '/api/custom/supplier_rank_save': writing(
    'members.write',
    addOrEdit('入驻等级'),
    {
      rank_id: id(),
      rank_name: required(text('等级名称', { max: 30 }), '等级名称'),
      sort_order: whole('排序'),
      entry_fee: price('入驻费用'),
      rebate: share,
      deposit: price('保证金'),
    },
    ({ rank_id, ...rank }, { records }) => {
      // The rank's own id is excluded, so it can be saved again under its old name. Names need to
      // differ only within one company.
      if (records.first(Ranks, { rank_name: rank.rank_name, id: { not: rank_id } })) refuse('已有同名的等级')
      // A new rank has no id until it is saved, so the answer takes it from the stored record.
      return done('保存成功', 1, { rank_id: records.save(Ranks, rank_id, rank).rank_id })
    },
  ),

  '/api/custom/remove_supplier_rank': writing('members.write', '删除入驻等级', { rank_id: id() }, ({ rank_id }, call) => {
    // Looked up in the company's own records first, so another company's rank cannot be removed
    // through its id.
    call.records.need(Ranks, rank_id)
    // Alliances are kept in common for all companies, hence the host in the search. No state is
    // asked for, so an alliance in any state holds on to its rank. Clearing the rank from the
    // application frees it.
    if (common(call).first(Alliances, { host_id: call.records.company, rank_id })) refuse('还有入驻商使用该等级，不能删除')
    call.records.remove(Ranks, rank_id)
    return done('删除成功')
  }),

  '/api/custom/street_category': endpoint('members.read', { key: text() }, ({ key }, { records }) =>
    rows(categoriesOf(records, { str_name: { has: key } })),
  ),

  '/api/custom/street_category_info': endpoint('members.read', { str_id: id() }, ({ str_id }, { records }) =>
    found(records.need(StreetCategories, str_id)),
  ),

  '/api/custom/street_category_add': writing(
    'members.write',
    addOrEdit('店铺街分类'),
    { str_id: id(), str_name: required(text('分类名', { max: 30 }), '分类名'), sort_order: whole('排序'), is_show: flag },
    ({ str_id, ...category }, { records }) => {
      // The same rule as for ranks: the name must be free among the company's other categories,
      // and the one being edited does not stand in its own way.
      if (records.first(StreetCategories, { str_name: category.str_name, id: { not: str_id } })) refuse('已有同名的分类')
      return done('保存成功', 1, { str_id: records.save(StreetCategories, str_id, category).str_id })
    },
  ),
}
