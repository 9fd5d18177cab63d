// Orders of earlier versions know the documents that billed them and took them in, but not which goods of these were theirs.
import { ANSWER } from '@/contract/direct-purchasing'
import type { Furnishing } from '../core/furnishing'
import { notAmong } from '../core/store'
import { coverWhole } from './covering'
import { DirectOrders, DirectParts } from './tables'

export default (({ records }) => {
  const { shared, company } = records
  const { agreed: status } = ANSWER
  const sold = { status, seller: company!, sales_id: { above: 0 }, id: notAmong(DirectParts, 'order_id', { road: 'sale' }) }
  const bought = { status, buyer: company!, purchase_id: { above: 0 }, id: notAmong(DirectParts, 'order_id', { road: 'arrival' }) }
  for (const order of shared.find(DirectOrders, { where: sold })) coverWhole(records, 'sale', order, order.sales_id)
  for (const order of shared.find(DirectOrders, { where: bought })) coverWhole(records, 'arrival', order, order.purchase_id)
}) satisfies Furnishing
