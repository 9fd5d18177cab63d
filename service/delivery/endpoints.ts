/*
 * Lists and edits the points from which or by which goods are sent. Both lists include drivers as
 * points of their kind, with their papers taken out by pointRow. Detail, edit and removal go
 * through needPoint, which does not find drivers, so those are changed by their own endpoints.
 */
import { POINT_KINDS, SHIPPING_KINDS, USUAL_SORT } from '@/contract/delivery'
import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { id, number, oneOf, required, text } from '../core/fields'
import { pagingOrAll } from '../core/paging'
import { checkRegion, regionFields } from '../regions/fields'
import { needPoint, offeredPoints, pointRow } from './points'
import { ShippingPoints } from './tables'

export default {
  '/api/order/get_shipping_type': endpoint('anyone', {}, (_, { records }) => {
    const points = offeredPoints(records).map(pointRow)
    // Kinds are numbered by position, from 1: the first name has shipping_type 1. A kind without
    // points still appears, with an empty list.
    return found(
      SHIPPING_KINDS.map((name, at) => ({
        name,
        shipping_type: at + 1,
        shipping_list: points.filter(({ shipping_type }) => shipping_type === at + 1),
      })),
    )
  }),

  /** The points of a kind, or without one of all kinds. */
  '/api/shipping/get_list': endpoint(
    'anyone',
    { shipping_type: oneOf(['', 'null', '1', '2', '3', '4'], '配送类型'), shipping_name: text(), page: pagingOrAll() },
    ({ shipping_type, shipping_name, page }, { records }) => {
      // Both '' (0) and 'null' (NaN) turn into undefined, which means no filter on the kind; '4'
      // becomes 4.
      const where = { shipping_type: Number(shipping_type) || undefined, shipping_name: { has: shipping_name } }
      return rows(offeredPoints(records, where, page).map(pointRow))
    },
  ),

  '/api/shipping/detail': endpoint('delivery.read', { shipping_id: id('配送点') }, ({ shipping_id }, { records }) =>
    found(pointRow(needPoint(records, shipping_id))),
  ),

  '/api/shipping/add_edit': writingOnce(
    ['delivery.write', 'sales.ship'],
    addOrEdit('配送点'),
    {
      shipping_id: id('配送点'),
      shipping_type: oneOf(POINT_KINDS, '配送类型'),
      shipping_name: required(text('名称', { max: 50 }), '名称'),
      mobile: required(text('联系电话', { max: 50 }), '联系电话'),
      province: required(regionFields.province_id, '地区'),
      city: regionFields.city_id,
      district: regionFields.district_id,
      shipping_desc: text('描述'),
      sort: number('排序'),
    },
    ({ shipping_id, shipping_type, sort = USUAL_SORT, ...point }, { records }) => {
      // Refuses drivers and removed points before anything is saved under their id.
      if (shipping_id) needPoint(records, shipping_id)
      // Points store province, city and district, while checkRegion takes the same values under
      // names ending in _id.
      checkRegion({ province_id: point.province, city_id: point.city, district_id: point.district })
      // A point keeps its kind: orders rely on it.
      const saved = records.save(ShippingPoints, shipping_id, { ...point, sort }, { shipping_type: Number(shipping_type) })
      return done('保存成功', 0, { shipping_id: saved.shipping_id })
    },
  ),

  '/api/shipping/shipping_remove': writing(
    ['delivery.write', 'sales.ship'],
    '删除配送点',
    { shipping_id: id('配送点') },
    ({ shipping_id }, { records }) => {
      // needPoint runs first, so a driver or a point already removed is refused. The row is only
      // marked, because documents may still refer to it.
      records.change(ShippingPoints, needPoint(records, shipping_id).shipping_id, { removed: 1 })
      return done('已删除', 0)
    },
  ),
}
