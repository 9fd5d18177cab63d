import { endpoint, found, rows } from '../core/endpoints'
import { oneOf, text } from '../core/fields'
import { pagingOrAll } from '../core/paging'
import { SHIPPING_KINDS, ShippingPoints } from './tables'

export default {
  '/api/order/get_shipping_type': endpoint('anyone', {}, (_, { records }) => {
    const points = records.find(ShippingPoints, { order: ['id'] })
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
      const where = { shipping_type: Number(shipping_type) || undefined, shipping_name: { has: shipping_name } }
      return rows(
        records.find(ShippingPoints, { where, order: ['id'], ...page }).map((point) => ({ shipping_desc: point.address, ...point })),
      )
    },
  ),
}
