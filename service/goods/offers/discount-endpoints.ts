// Goods at a reduced price, because they are no longer as new.
import type { DiscountGoods } from '@/contract/goods-offers'
import { yuan } from '@/contract/money'
import { done, endpoint, rows, writing } from '@/service/core/endpoints'
import { type Field, flag, id, ids, jsonRecords, oneOf, price, refuse, required, text } from '@/service/core/fields'
import { paging } from '@/service/core/paging'
import { chosenGoods, findEntries } from './goods'
import { Discounts } from './tables'

/**
 * Blank is tested on the text, before the price is read, so a price sent as "0" is not mistaken
 * for a missing one.
 */
const reduced: Field<number> = (value, name) => (text('折旧价')(value, name) ? price('折旧价')(value, name) : refuse('请填写折旧价'))
/**
 * Holds the reader for each field that edit_discount may change. Its keys must match the names in
 * oneOf there, because the value arrives unread and is only checked by the reader found here.
 */
const CHANGEABLE = { discount_price: reduced, is_show: flag }

/**
 * In the list, price is looked up from the goods at the time of reading, with that of the
 * specification before that of the goods. The reduced price is the stored one and does not follow
 * it.
 */
export default {
  '/api/goods/goods_discount': endpoint(
    'goods.read',
    { page: paging(), goods_name: text(), attr_value: text() },
    ({ page, goods_name, attr_value }, { records }) =>
      rows(
        findEntries(records, Discounts, page, [
          [goods_name, ['goods_name', 'goods_sn']],
          [attr_value, ['attr_value']],
        ]).map((each): DiscountGoods => ({
          id: each.id,
          goods_name: each.goods_name,
          attr_value: each.attr_value,
          price: yuan(each.shop_price),
          discount_price: yuan(each.discount_price),
          is_show: each.is_show,
          mark: each.mark,
        })),
      ),
  ),

  '/api/goods/edit_discount': writing(
    'goods.write',
    '修改折旧商品',
    { id: id(), field: oneOf(['discount_price', 'is_show']), value: (value) => value },
    ({ id, field, value }, { records }) =>
      records.change(Discounts, id, { [field]: CHANGEABLE[field](value, field) }) ? done('修改成功') : refuse('该折旧商品已被移除'),
  ),

  '/api/goods/remove_discount': writing('goods.write', '移除折旧商品', { ids: required(ids(), '商品') }, ({ ids }, { records }) => {
    for (const each of ids) records.remove(Discounts, each)
    return done('移除成功')
  }),

  /** The same goods may be offered in several conditions, but not twice in the same. */
  '/api/goods/add_discount': writing(
    'goods.write',
    '添加折旧商品',
    {
      goods_list: required(
        jsonRecords(
          { goods_id: id(), goods_attr_id: id(), discount_price: reduced, is_show: flag, mark: text('折旧说明', { max: 100 }) },
          '商品',
        ),
        '商品',
      ),
    },
    ({ goods_list }, { records }) => {
      for (const { goods_id, goods_attr_id, ...given } of goods_list) {
        const { name } = chosenGoods(records, goods_id, goods_attr_id)
        // Marks are compared as exact text, and a blank mark counts like any other. The rule
        // outlasts later edits, since edit_discount cannot change the mark.
        const others = records.find(Discounts, { where: { goods_attr: goods_attr_id } })
        if (others.some(({ mark }) => mark === given.mark)) refuse(`${name}已有同样说明的折旧商品`)
        // The request calls the specification goods_attr_id, but entries store it as goods_attr,
        // the key by which the lists look it up.
        records.add(Discounts, { goods_id, goods_attr: goods_attr_id, ...given })
      }
      return done('添加成功')
    },
  ),
}
