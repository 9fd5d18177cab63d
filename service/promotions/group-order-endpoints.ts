import { yuan } from '@/contract/money'
import type { GroupOrder } from '@/contract/promotions'
import { done, endpoint, rows, writing, writingOnce } from '../core/endpoints'
import { atLeast, flag, id, ids, jsonRecords, price, refuse, required, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import { checkOrder } from '../marketing/windows'
import { checkRegion, regionFields } from '../regions/fields'
import { regionText } from '../regions/regions'
import { chosenGoods, periodFields } from './fields'
import { GroupOrders, type StoredGroupOrder } from './tables'

const LINE = {
  goods_id: id('商品'),
  goods_attr_id: id('规格'),
  target_price: required(price('拼单价'), '拼单价'),
  min_number: atLeast(1, whole, '最少拼单人数'),
  max_number: atLeast(1, whole, '最多拼单人数'),
  wait_time: atLeast(1, whole, '拼单时间'),
}

const shown = ({ target_price, shop_price, ...offer }: StoredGroupOrder): GroupOrder & { shop_price: string } => ({
  ...offer,
  target_price: yuan(target_price),
  shop_price: yuan(shop_price),
  address_info: regionText(offer.province_id, offer.city_id, offer.district_id),
})

export default {
  '/api/activity/pin_dan_list': endpoint(
    'marketing.read',
    { page: paging(), goods_name: text('商品信息'), goods_attr_name: text('规格') },
    ({ page, goods_name, goods_attr_name }, { records }) => {
      const where = { goods_name: { has: goods_name }, goods_attr_name: { has: goods_attr_name } }
      return rows(records.find(GroupOrders, { where, ...page }).map(shown))
    },
  ),

  /** One offer for each line, all with the same region and period. */
  '/api/activity/add_pin': writingOnce(
    'marketing.write',
    '新增拼单商品',
    { goods_list: required(jsonRecords(LINE, '拼单商品'), '拼单商品'), ...regionFields, ...periodFields },
    ({ goods_list, ...shared }, { records, about }) => {
      checkRegion(shared)
      checkOrder(shared.start_time, shared.end_time)
      const offers = goods_list.map((line) => {
        const { goods, variant } = chosenGoods(records, line.goods_id, line.goods_attr_id)
        if (line.min_number > line.max_number) refuse(`${goods.goods_name}：最少拼单人数不能大于最多拼单人数`)
        return records.add(GroupOrders, {
          ...line,
          ...shared,
          goods_name: goods.goods_name,
          goods_attr_id: variant.goods_attr_id,
          goods_attr_name: variant.attr_value,
          shop_price: variant.shop_price || goods.shop_price,
          is_open: 1,
        })
      })
      about(offers.map(({ act_id }) => act_id).join())
      return done('添加成功')
    },
  ),

  '/api/activity/edit_status_pin': writing(
    'marketing.write',
    ({ status }) => (status ? '开启拼单' : '关闭拼单'),
    { id: id(), status: flag },
    ({ id, status }, { records }) => {
      records.change(GroupOrders, records.need(GroupOrders, id).act_id, { is_open: status })
      return done(status ? '已开启' : '已关闭')
    },
  ),

  '/api/activity/del_pin': writing('marketing.write', '删除拼单', { ids: required(ids('活动'), '活动') }, (sent, { records }) => {
    for (const act_id of new Set(sent.ids)) records.remove(GroupOrders, records.need(GroupOrders, act_id).act_id)
    return done('删除成功')
  }),
}
