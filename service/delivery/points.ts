// The points and drivers that are on offer.
import { type PointRow, SHIPPING_KIND, SHIPPING_KINDS } from '@/contract/delivery'
import { refuse } from '../core/fields'
import type { Slice } from '../core/paging'
import type { Records, Where } from '../core/store'
import { regionText } from '../regions/regions'
import { ShippingPoints, type StoredPoint } from './tables'

export const offeredPoints = (records: Records, where: Where<typeof ShippingPoints> = {}, page?: Slice) =>
  records.find(ShippingPoints, { where: { ...where, removed: null }, order: ['-sort', 'id'], ...page })

export const needPoint = (records: Records, id: number) =>
  offeredPoints(records, { id, shipping_type: { not: SHIPPING_KIND.sameCity } })[0] ?? refuse('没有找到配送点')

export const needDriver = (records: Records, id: number) =>
  offeredPoints(records, { id, shipping_type: SHIPPING_KIND.sameCity })[0] ?? refuse('没有找到司机')

/** The point or driver that a document is sent with. One that was removed is taken only where the document has it already. */
export function chosenPoint(records: Records, id?: number, stored?: number): StoredPoint | undefined {
  if (!id) return
  if (id === stored) return records.get(ShippingPoints, id)
  const point = records.need(ShippingPoints, id)
  return point.removed ? refuse(`配送方式“${point.shipping_name}”已删除，请重新选择`) : point
}

/** How goods are sent, as people read it: "同城配送 · 郑大勇". */
export const shippingText = (point?: Pick<StoredPoint, 'shipping_type' | 'shipping_name'>) =>
  point ? [SHIPPING_KINDS[point.shipping_type - 1], point.shipping_name].filter(Boolean).join(' · ') : ''

/** Everybody who writes orders reads these rows: a driver's papers stay out of them. */
export const pointRow = ({ driver: _papers, ...point }: StoredPoint): PointRow => ({
  ...point,
  province_name: regionText(point.province),
  city_name: regionText(point.city),
  district_name: regionText(point.district),
})
