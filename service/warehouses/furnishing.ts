import { Warehouses } from '../books/tables/stock'
import type { Furnishing } from '../core/furnishing'

export default (({ give, founder }) => {
  const place = { region: '', region_name: '', region_address: '' }
  give(Warehouses, [{ w_name: '总仓', ismain: 1, ...place, contact: founder.user_name, phone: founder.mobile_phone }], { ismain: 1 })
}) satisfies Furnishing
