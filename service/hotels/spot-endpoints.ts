/*
 * Keeps scenic spots, each with its region and a route made of goods ids in order. Saving checks
 * the region and the goods before anything is stored. On reading, shown turns region ids into
 * names and the route into two comma-separated lists, one of ids and one of names, that are
 * matched by position.
 */
import type { ScenicSpot } from '@/contract/hotels'
import { GoodsItems } from '../books/tables/goods'
import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { id, ids, orderedIds, required, text } from '../core/fields'
import { paging } from '../core/paging'
import { refuseUnknown } from '../core/references'
import type { Records } from '../core/store'
import { checkRegion, regionFields } from '../regions/fields'
import { regionText } from '../regions/regions'
import { ScenicSpots, type StoredSpot } from './tables'

function shown(records: Records, { route, ...spot }: StoredSpot): ScenicSpot {
  // Goods that no longer exist drop out here, before both lists are made, so ids and names stay in
  // step. A route of 5, 8, 5 whose 8 is gone reads 5,5 with two names.
  const goods = route.flatMap((goods_id) => records.get(GoodsItems, goods_id) ?? [])
  return {
    ...spot,
    province_name: regionText(spot.province_id),
    city_name: regionText(spot.city_id),
    district_name: regionText(spot.district_id),
    cate_goods: goods.map(({ goods_id }) => goods_id).join(),
    // Names are paired with ids by their position, so none may hold the list's sign.
    cate_goods_name: goods.map(({ goods_name }) => goods_name.replaceAll(',', '，')).join(),
  }
}

export default {
  '/api/tourist_cate/list': endpoint(
    'hotels.read',
    { page: paging(), cate_name: text('景点名称'), ...regionFields },
    (sent, { records }) => {
      // A region id of 0 means not chosen; it becomes undefined so that it does not filter for
      // spots in region 0.
      const where = {
        cate_name: { has: sent.cate_name },
        province_id: sent.province_id || undefined,
        city_id: sent.city_id || undefined,
        district_id: sent.district_id || undefined,
      }
      return rows(records.find(ScenicSpots, { where, ...sent.page }).map((spot) => shown(records, spot)))
    },
  ),

  '/api/tourist_cate/info': endpoint('hotels.read', { cate_id: id() }, ({ cate_id }, { records }) =>
    found(shown(records, records.need(ScenicSpots, cate_id))),
  ),

  '/api/tourist_cate/addEdit': writingOnce(
    'hotels.write',
    addOrEdit('景点'),
    {
      cate_id: id(),
      cate_name: required(text('景点名称', { max: 60 }), '景点名称'),
      cate_goods: orderedIds('旅游路线'),
      cate_img: text('宣传图'),
      ...regionFields,
    },
    ({ cate_id, cate_goods: route, cate_img: img, ...sent }, { records }) => {
      checkRegion(sent)
      // The route stored so far goes along with the new one; for a new spot there is none.
      refuseUnknown(records, GoodsItems, '路线商品', route, records.get(ScenicSpots, cate_id)?.route)
      // What is sent as cate_goods and cate_img is stored as route and img. The order and repeats
      // of the route matter, so keep it a list and not a set.
      const spot = records.save(ScenicSpots, cate_id, { ...sent, img, route })
      return done(cate_id ? '修改成功' : '添加成功', 1, { cate_id: spot.cate_id })
    },
  ),

  '/api/tourist_cate/del': writing('hotels.write', '删除景点', { ids: required(ids('景点'), '景点') }, (sent, { records }) => {
    // Repeated ids are dropped first, because need would refuse a spot that was already removed.
    for (const cate_id of new Set(sent.ids)) records.remove(ScenicSpots, records.need(ScenicSpots, cate_id).cate_id)
    return done('删除成功')
  }),
}
