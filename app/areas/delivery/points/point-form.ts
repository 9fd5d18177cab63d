// What the sheet over the list and the older pages ask of a point.
import type { Check } from '@/app/controls/form/checks'
import { validatePhone, validateTelephone } from '@/app/shell/validators'
import { USUAL_SORT } from '@/contract/delivery'

export const NO_ID = 'id为空，请返回上一页再次进来'

export const blankPoint = (shipping_type = '') => ({
  shipping_type,
  sort: String(USUAL_SORT),
  city: '',
  district: '',
  mobile: '',
  province: '',
  shipping_desc: '',
  shipping_id: '',
  shipping_name: '',
})
export type PointFields = ReturnType<typeof blankPoint>

export const POINT_VALUES = [['province', 'city', 'district']]

export const pointChecks = ({ shipping_name, mobile, province }: PointFields): Check[] => [
  ['名称', shipping_name, '请输入配送点名称'],
  ['手机号码', mobile, '请输入配送点联系电话'],
  ['手机号码', validateTelephone(mobile) || validatePhone(mobile), '输入正确格式的座机号或手机号'],
  ['所在地区', province, '请选择地区'],
]
