// The two saves answer 0 when they have stored: their pages take 1 for a refusal.
import { type DistributionGoods, REBATE_RULE } from '@/contract/dealers'
import { addNumbers, yuan } from '@/contract/money'
import { GoodsItems, Variants } from '../books/tables/goods'
import { addOrEdit, done, endpoint, found, nothing, rows, writing, writingOnce } from '../core/endpoints'
import { dayAndTime, type Field, flag, id, ignored, number, oneOf, refuse, text } from '../core/fields'
import { paging } from '../core/paging'
import { stockOf } from '../goods/rows'
import { findOnSale } from '../goods/search'
import { CommissionSplits, DistributedGoods } from './tables'

/**
 * Checks the value with dayAndTime and keeps 16 characters, so '2027-01-01 09:30:00' becomes
 * '2027-01-01 09:30'. Texts of this form sort in order of time, which the comparison of start and
 * end relies on.
 */
const minute =
  (label: string): Field<string> =>
  (value, name) =>
    dayAndTime(label)(value, name).slice(0, 16)

export default {
  '/api/supplier/distributes_config': endpoint('dealers.read', {}, (_, { records }) => {
    // The empty filter is enough, since the save below lets a company have no second split.
    const split = records.first(CommissionSplits, {})
    return split ? found(split) : nothing('还没有分销配置，请先添加')
  }),

  '/api/supplier/distributes_set': writing(
    'dealers.write',
    addOrEdit('分销配置'),
    { id: id(), one_level: number('一级比例'), two_level: number('二级比例'), is_open: flag },
    ({ id, one_level = 0, two_level = 0, is_open }, { records }) => {
      // A save without an id would add a record, so it is refused once a split exists. With an id
      // the save edits, and this check does not apply.
      if (!id && records.count(CommissionSplits)) refuse('已有分销配置，请返回后编辑')
      // A share that was left out counts as 0 and is refused here. Together with the sum below,
      // this range also bounds the second share: from 0 up to less than 100. The sum alone would
      // let 110 and -10 through.
      if (one_level <= 0 || one_level > 100) refuse('一级比例必须大于0，且不能大于100')
      if (addNumbers(one_level, two_level) !== 100) refuse('一级比例和二级比例之和必须是100')
      return done('保存成功', 0, { id: records.save(CommissionSplits, id, { one_level, two_level, is_open }).id })
    },
  ),

  '/api/supplier/distributes_goods_list': endpoint('dealers.read', { page: paging() }, ({ page }, { records }) =>
    rows(records.find(DistributedGoods, page)),
  ),

  /** A row for each specification on sale. */
  '/api/supplier/search_dis_goods': endpoint(
    'dealers.read',
    { page: paging(20), goods_name: text(), goods_sn: text(), goods_attr: text() },
    ({ page, ...filter }, call) =>
      rows(
        findOnSale(call, filter, page).map(({ goods, variant: { goods_attr_id, attr_value, shop_price } }) => {
          const { goods_id, goods_name, goods_sn, goods_thumb, unit } = goods
          // The price of the specification goes first; if it is 0 or absent, that of the goods is
          // used. Stock is asked for this one specification, not for the goods as a whole.
          const figures = { shop_price: yuan(shop_price || goods.shop_price), goods_number: stockOf(call, { goods_attr: goods_attr_id }) }
          return { goods_id, goods_name, goods_sn, goods_thumb, unit, goods_attr_id, attr_value, ...figures }
        }),
      ),
  ),

  /** Names and unit are the catalogue's, whatever is sent. */
  '/api/supplier/distributes_goods_set': writingOnce(
    'dealers.write',
    '新增分销商品',
    {
      goods_id: id('商品'),
      goods_name: ignored,
      unit: ignored,
      goods_number: number('分销数量'),
      goods_attr_id: id('规格'),
      goods_attr_value: ignored,
      commission: number('返佣数额'),
      start_time: minute('开始时间'),
      end_time: minute('结束时间'),
      dis_type: oneOf(['1', '2'], '返佣规则'),
      back_type: oneOf(['', '1', '2'], '返佣类型'),
      commission_type: oneOf(['', '1', '2'], '返佣模式'),
    },
    ({ goods_id, goods_attr_id, goods_number = 0, commission = -1, start_time, end_time, ...rule }, { records }) => {
      // Deleted goods count as not found. Their name and unit are copied into the entry below, so
      // later changes in the catalogue do not reach it.
      const goods = records.first(GoodsItems, { goods_id, is_delete: 0 }) ?? refuse('没有找到商品')
      // The specification has to belong to these goods. Without one the entry is stored with an
      // empty goods_attr_value.
      const variant = goods_attr_id ? (records.first(Variants, { goods_id, goods_attr_id }) ?? refuse('没有找到规格')) : undefined
      const fixed = Number(rule.dis_type) === REBATE_RULE.fixed
      // The defaults in the parameters make figures that were left out fail: a missing quantity
      // becomes 0 and is refused here, a missing commission becomes -1 and is refused on the next
      // line. A commission of 0 that was really sent is accepted.
      if (goods_number <= 0) refuse('分销数量必须大于0')
      if (commission < 0) refuse('请输入不小于0的返佣数额')
      // Only the rule that is not fixed takes the commission as a percentage, so a fixed one has
      // no upper limit here.
      if (!fixed && commission > 100) refuse('返佣数额比例不能超过100')
      if (fixed && !(rule.back_type && rule.commission_type)) refuse('请选择返佣类型和返佣模式')
      // Compared as text. Equal times pass, and either end may be left open.
      if (start_time && end_time && start_time > end_time) refuse('开始不能大于结束')
      // Outside the fixed rule, back_type and commission_type are stored as '' even if they were
      // sent.
      const entry: Omit<DistributionGoods, 'id'> = {
        goods_id,
        goods_name: goods.goods_name,
        unit: goods.unit,
        goods_number,
        goods_attr_id,
        goods_attr_value: variant?.attr_value ?? '',
        commission,
        start_time,
        end_time,
        dis_type: Number(rule.dis_type),
        back_type: fixed ? Number(rule.back_type) : '',
        commission_type: fixed ? Number(rule.commission_type) : '',
      }
      return done('添加成功', 0, { id: records.add(DistributedGoods, entry).id })
    },
  ),
}
