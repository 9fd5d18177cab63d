/*
 * Gives a company two delivery points, of types 1 and 4, with the founder's mobile number.
 */
import type { Furnishing } from '../core/furnishing'
import { PLAIN_POINT, ShippingPoints } from './tables'

export default (({ give, founder }) => {
  const point = { ...PLAIN_POINT, mobile: founder.mobile_phone }
  give(ShippingPoints, [
    { ...point, shipping_type: 1, shipping_name: '本店' },
    { ...point, shipping_type: 4, shipping_name: '送货上门' },
  ])
}) satisfies Furnishing
