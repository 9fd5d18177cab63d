// Goods for points.
import type { ExchangeGoods } from '@/contract/goods-offers'
import { plainNumber } from '@/contract/money'
import { done, endpoint, rows, writing } from '@/service/core/endpoints'
import { type Field, flag, id, ids, jsonRecords, number, oneOf, refuse, required, text } from '@/service/core/fields'
import { paging } from '@/service/core/paging'
import { chosenGoods, findEntries } from './goods'
import { Exchanges } from './tables'

/**
 * Only a missing value is turned away as blank. Zero points pass, because the test is for null or
 * undefined and not for a falsy number.
 */
const points: Field<number> = (value, name) => {
  const read = number('积分值')(value, name) ?? refuse('请填写积分值')
  return read < 0 ? refuse('积分值不能小于0') : read
}
/**
 * One reader for each field that edit_exchange accepts. A field added to oneOf there needs its
 * reader here.
 */
const CHANGEABLE = { exchange_integral: points, is_exchange: flag, is_hot: flag }

export default {
  '/api/goods/exchange_goods': endpoint('goods.read', { page: paging(), key: text() }, ({ page, key }, { records }) =>
    rows(
      findEntries(records, Exchanges, page, [[key, ['goods_name', 'goods_sn', 'attr_value']]]).map((each): ExchangeGoods => ({
        id: each.id,
        goods_name: each.goods_name,
        goods_attr_name: each.attr_value,
        exchange_integral: plainNumber(each.exchange_integral),
        is_exchange: each.is_exchange,
        is_hot: each.is_hot,
      })),
    ),
  ),

  '/api/goods/edit_exchange': writing(
    'goods.write',
    '修改积分商品',
    { id: id(), field: oneOf(['exchange_integral', 'is_exchange', 'is_hot']), value: (value) => value },
    ({ id, field, value }, { records }) =>
      records.change(Exchanges, id, { [field]: CHANGEABLE[field](value, field) }) ? done('修改成功') : refuse('该积分商品已被移除'),
  ),

  '/api/goods/del_exchange': writing('goods.write', '移除积分商品', { ids: required(ids(), '商品') }, ({ ids }, { records }) => {
    for (const each of ids) records.remove(Exchanges, each)
    return done('移除成功')
  }),

  '/api/goods/add_exchange': writing(
    'goods.write',
    '添加积分商品',
    {
      goods_list: required(
        jsonRecords({ goods_id: id(), goods_attr_id: id(), exchange_integral: points, is_hot: flag, is_exchange: flag }, '商品'),
        '商品',
      ),
    },
    ({ goods_list }, { records }) => {
      // Remembers the specifications of this request alone, so that a line chosen twice gets a
      // message of its own, apart from goods that were stored earlier.
      const added = new Set<number>()
      for (const { goods_id, goods_attr_id, ...given } of goods_list) {
        // Comes first because it refuses a specification that does not belong to the goods, and
        // gives the name that both messages below use.
        const { name } = chosenGoods(records, goods_id, goods_attr_id)
        if (added.has(goods_attr_id)) refuse(`${name}选了两次，请删除一个`)
        added.add(goods_attr_id)
        // A specification has at most one entry, whatever its points. This differs from reduced
        // goods, where several entries may stand side by side under different marks.
        if (records.first(Exchanges, { goods_attr: goods_attr_id })) refuse(`${name}已经是积分商品`)
        records.add(Exchanges, { goods_id, goods_attr: goods_attr_id, ...given })
      }
      return done('添加成功')
    },
  ),
}
