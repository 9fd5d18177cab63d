import { endpoint, found } from '../core/endpoints'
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
}
