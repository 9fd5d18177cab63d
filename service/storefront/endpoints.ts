import { endpoint, found } from '../core/endpoints'
import { whole } from '../core/fields'
import { BillTexts } from './tables'

export default {
  '/api/shop/bill_list': endpoint('anyone', { bill_type_id: whole('单据类型') }, ({ bill_type_id }, { records }) =>
    found([{ bill_type_id, marke_list: records.find(BillTexts, { where: { bill_type_id }, order: ['id'] }) }]),
  ),
}
