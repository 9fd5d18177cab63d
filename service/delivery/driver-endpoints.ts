/*
 * Keeps drivers as delivery points of the same-city kind, with the car and papers in a nested
 * driver object. Requests speak of driver_id and driver_name, which are stored as shipping_id and
 * shipping_name. Lookups go through needDriver, so removed drivers and other points are not found
 * here.
 */
import { DRIVER_PAPERS, type DriverPaper, type DriverRow, type SameCityDriver, SHIPPING_KIND } from '@/contract/delivery'
import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { id, required, text } from '../core/fields'
import { paging } from '../core/paging'
import { needDriver, offeredPoints } from './points'
import { PLAIN_POINT, ShippingPoints, type StoredPoint } from './tables'

const shipping_type = SHIPPING_KIND.sameCity
const filled = (label: string, max = 50) => required(text(label, { max }), label)
/**
 * The label comes from the contract, and the limit is 500 instead of the usual 50.
 */
const paper = (name: DriverPaper) => filled(DRIVER_PAPERS[name], 500)

/**
 * Only what a list shows. Without a driver object the car number is empty.
 */
const driverRow = ({ shipping_id, shipping_name, mobile, driver }: StoredPoint): DriverRow => ({
  driver_id: shipping_id,
  driver_name: shipping_name,
  mobile,
  car_number: driver?.car_number ?? '',
})

export default {
  '/api/shipping/driver_list': endpoint('delivery.read', { page: paging(), driver_name: text() }, ({ page, driver_name }, { records }) =>
    rows(offeredPoints(records, { shipping_type, shipping_name: { has: driver_name } }, page).map(driverRow)),
  ),

  /** The driver whom a company has from its first day on has no papers yet. */
  '/api/shipping/driver_dedail': endpoint('delivery.read', { driver_id: id('司机') }, ({ driver_id }, { records }) => {
    const point = needDriver(records, driver_id)
    // Spreading an absent driver object adds nothing, so the answer is then just the plain row.
    return found<DriverRow & Partial<SameCityDriver>>({ ...driverRow(point), ...point.driver })
  }),

  '/api/shipping/add_edit_driver': writingOnce(
    ['delivery.write', 'sales.ship'],
    addOrEdit('司机'),
    {
      driver_id: id('司机'),
      driver_name: filled('姓名'),
      mobile: filled('手机号'),
      car_number: filled('车牌号'),
      driver_number: filled('驾驶证号'),
      idcard: paper('idcard'),
      driver_number_img: paper('driver_number_img'),
      driver_license: paper('driver_license'),
      road_permit: paper('road_permit'),
      work_license: paper('work_license'),
      sketch: filled('备注信息', 500),
    },
    ({ driver_id, driver_name: shipping_name, mobile, ...driver }, { records, about }) => {
      // Without this check, the id of an ordinary point could be overwritten with a driver's data.
      if (driver_id) needDriver(records, driver_id)
      // The car, the papers and the remark are saved together as one object. The last argument
      // supplies what a new record starts with.
      const saved = records.save(ShippingPoints, driver_id, { shipping_name, mobile, driver }, { ...PLAIN_POINT, shipping_type })
      about(shipping_name)
      return done('保存成功', 0, { driver_id: saved.shipping_id })
    },
  ),

  /** Old orders need the name, but not the papers. */
  '/api/shipping/del_driver': writing(
    ['delivery.write', 'sales.ship'],
    '删除司机',
    { driver_id: id('司机') },
    ({ driver_id }, { records, about }) => {
      about(needDriver(records, driver_id).shipping_name)
      // The row stays, marked as removed, so it is no longer offered while its name can still be
      // read. Clearing driver drops the papers.
      records.change(ShippingPoints, driver_id, { removed: 1, driver: undefined })
      return done('删除成功', 0)
    },
  ),
}
