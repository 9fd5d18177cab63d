import type { Furnishing } from '../core/furnishing'
import { ShippingPoints } from './tables'

export default (({ give, founder }) => {
  const point = { contacts: founder.user_name, mobile_phone: founder.mobile_phone, address: '' }
  give(ShippingPoints, [
    { ...point, shipping_type: 1, shipping_name: '本店' },
    { ...point, shipping_type: 4, shipping_name: '送货上门' },
  ])
}) satisfies Furnishing
