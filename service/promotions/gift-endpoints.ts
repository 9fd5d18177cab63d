import type { Gift, GiftActivityRow } from '@/contract/promotions'
import { addOrEdit, days, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { atLeast, day, id, ignored, jsonRecords, number, oneOf, refuse, required, text, type Values } from '../core/fields'
import { paging } from '../core/paging'
import { anyHas, type Records } from '../core/store'
import { allUnits } from '../goods/rows'
import { windowOf } from '../marketing/windows'
import { chosenGoods, periodFields } from './fields'
import { GiftActivities } from './tables'

const GIFT = {
  goods_id: id('商品'),
  goods_attr_id: id('规格'),
  unit: text('单位'),
  goods_number: required(atLeast(0, number, '数量'), '数量'),
}

/** A gift that is stored already stays as it is, although its goods or unit may have gone since. */
function giftOf(records: Records, { goods_id, goods_attr_id, unit, goods_number }: Values<typeof GIFT>, stored: Gift[] = []): Gift {
  const known = stored.find((each) => each.goods_id === goods_id && each.goods_attr_id === goods_attr_id && each.unit === unit)
  if (known) return { ...known, goods_number }
  const { goods, variant } = chosenGoods(records, goods_id, goods_attr_id)
  const { unit_name, unit_ratio } =
    [...allUnits(goods, variant), ...allUnits(goods)].find(({ unit_name }) => !unit || unit_name === unit) ??
    refuse(`${goods.goods_name}没有单位“${unit}”`)
  return {
    goods_id,
    goods_attr_id: variant.goods_attr_id,
    goods_name: goods.goods_name,
    attr_value: variant.attr_value,
    product_id: variant.is_product ? variant.goods_attr_id : 0,
    unit: unit_name,
    goods_number,
    product_ratio: Number(unit_ratio),
  }
}

export default {
  /** The dates find what runs on any day between them. */
  '/api/activity/gift_list': endpoint(
    'marketing.read',
    { page: paging(), key: text('商品信息'), start: day('开始日期'), end: day('结束日期') },
    ({ page, key, start, end }, { records }) => {
      const where = { any: anyHas(key, 'goods_name', 'act_name'), closes: { from: start }, start_time: days('', end) }
      return rows<GiftActivityRow>(
        records.find(GiftActivities, { where, ...page }).map(({ gifts, ...activity }) => ({
          ...activity,
          ext_info: gifts.map((gift) => ({ ...gift, goods_attr_name: gift.attr_value })),
        })),
      )
    },
  ),

  '/api/activity/gift_info': endpoint('marketing.read', { id: id() }, ({ id }, { records }) => {
    const { gifts, ...activity } = records.need(GiftActivities, id)
    return found({ ...activity, goods_info: gifts.map((gift) => ({ ...gift, goods_attr: gift.goods_attr_id })) })
  }),

  '/api/activity/gift_save': writingOnce(
    'marketing.write',
    addOrEdit('赠品活动'),
    {
      id: id(),
      goods_list: jsonRecords(GIFT, '赠品'),
      ...periodFields,
      limit_number: atLeast(0, number, '到达数量'),
      act_desc: text('活动说明'),
      goods_id: required(id('商品'), '商品'),
      goods_name: ignored,
      product_id: id('货品'),
      act_name: text('活动名称', { max: 60 }),
      is_first: oneOf(['', '0', '1'], '首购'),
    },
    ({ id, goods_list, is_first, ...sent }, { records }) => {
      const stored = id ? records.need(GiftActivities, id) : undefined
      const stays = stored?.goods_id === sent.goods_id && stored.product_id === sent.product_id
      const { act_id } = records.save(GiftActivities, id, {
        ...sent,
        ...windowOf(sent.start_time, sent.end_time),
        goods_name: (stays ? stored : chosenGoods(records, sent.goods_id, sent.product_id).goods).goods_name,
        is_first: Number(is_first),
        gifts: goods_list.map((line) => giftOf(records, line, stored?.gifts)),
      })
      return done(id ? '修改成功' : '添加成功', 1, { act_id })
    },
  ),

  '/api/activity/gift_del': writing('marketing.write', '删除赠品活动', { id: id() }, ({ id }, { records }) => {
    records.remove(GiftActivities, records.need(GiftActivities, id).act_id)
    return done('删除成功')
  }),
}
