/*
 * Lists, reads and saves the shops where repairs are done, with their region, opening hours and
 * the goods that they take on. Saving checks the form against the regions, brands and categories
 * first, then stores the lists of ids as text joined by commas. The list turns stored codes into
 * names, while the single point goes out as stored, ready to be edited and sent back.
 */
import { POINT_CYCLES, POINT_SCOPE, type RepairPointRow } from '@/contract/repairs'
import { addOrEdit, done, endpoint, found, rows, writingOnce } from '../core/endpoints'
import { type Field, id, ids, oneOf, refuse, required, text } from '../core/fields'
import { paging } from '../core/paging'
import { refuseUnknown } from '../core/references'
import { Brands, ShopCategories } from '../goods/tables'
import { COUNTRY, regionsUnder, regionText } from '../regions/regions'
import { RepairPoints } from './tables'

/** "8:5" is kept as "08:05". */
const timeOfDay =
  (label: string): Field<string> =>
  (value, name) => {
    // Hours run to 23 and minutes to 59, so "25:00" and "24:00" are refused, and so is an empty
    // time.
    const [, hour, minute] = /^([01]?\d|2[0-3]):([0-5]?\d)$/.exec(text(label)(value, name)) ?? refuse(`${label}不正确`)
    return `${hour!.padStart(2, '0')}:${minute!.padStart(2, '0')}`
  }

/**
 * Asks about the regions under one parent, so each level has to be checked against the one above
 * it.
 */
const liesIn = (region: number, parent: number) => regionsUnder(parent).some(({ region_id }) => region_id === region)

export default {
  '/api/after_sale/repair_point_list': endpoint(
    'repairs.read',
    { page: paging(5), shop_name: text(), province_id: id(), city_id: id(), district_id: id() },
    ({ page, shop_name, province_id, city_id, district_id }, { records }) => {
      // An id of 0 means that nothing was chosen. It must become `undefined`, or the search would
      // look for region 0.
      const region = { province_id: province_id || undefined, city_id: city_id || undefined, district_id: district_id || undefined }
      const points = records.find(RepairPoints, { where: { shop_name: { has: shop_name }, ...region }, order: ['-id'], ...page })
      // A cycle must be found in `POINT_CYCLES`, or reading its name fails. The form lets in just
      // 5, 6 and 7.
      return rows<RepairPointRow>(
        points.map((point) => ({
          ...point,
          cycle_date: POINT_CYCLES.find(({ value }) => value === point.cycle_date)!.name,
          region_name: regionText(point.province_id, point.city_id, point.district_id),
        })),
      )
    },
  ),

  '/api/after_sale/repair_point_info': endpoint('repairs.read', { id: id('维修点') }, (sent, { records }) =>
    found(records.need(RepairPoints, sent.id)),
  ),

  '/api/after_sale/add_edit_point': writingOnce(
    'repairs.write',
    addOrEdit('维修点'),
    {
      id: id('维修点'),
      shop_name: required(text('维修门店', { max: 60 }), '维修门店'),
      province_id: id('省份'),
      city_id: id('市'),
      district_id: id('县/区'),
      address: text('地址'),
      start_date: timeOfDay('开始时间'),
      end_date: timeOfDay('结束时间'),
      contact: text('联系人', { max: 30 }),
      phone: text('联系电话', { max: 30 }),
      type: oneOf(['0', '1', '2'], '维修范围'),
      cat_id: ids('店内分类'),
      brand_id: ids('品牌'),
      cycle_date: oneOf(['5', '6', '7'], '服务周期'),
    },
    ({ id: point_id, ...sent }, { records }) => {
      const { province_id, city_id, district_id } = sent
      // The province must lie in the country, the city in that province, and the district in that
      // city. The district alone may be left out.
      if (!liesIn(province_id, COUNTRY) || !liesIn(city_id, province_id) || (district_id && !liesIn(district_id, city_id)))
        refuse('所在地区不正确')
      const type = Number(sent.type)
      // Ids that do not fit the chosen scope are dropped, so brands picked before switching to
      // categories are not stored.
      const brands = type === POINT_SCOPE.brands ? sent.brand_id : []
      const categories = type === POINT_SCOPE.categories ? sent.cat_id : []
      // A point that does not take everything must name at least one brand or category.
      if (type !== POINT_SCOPE.all && !brands.length && !categories.length) refuse('请选择维修范围')
      const stored = records.get(RepairPoints, point_id)
      refuseUnknown(records, Brands, '品牌', brands, stored?.brand_id)
      refuseUnknown(records, ShopCategories, '分类', categories, stored?.cat_id)
      // The brands 3 and 7 are stored as "3,7", and a list that does not apply as an empty string.
      const point = { ...sent, type, cycle_date: Number(sent.cycle_date), brand_id: brands.join(), cat_id: categories.join() }
      return done(point_id ? '修改成功' : '添加成功', 0, { id: records.save(RepairPoints, point_id, point).id })
    },
  ),
}
