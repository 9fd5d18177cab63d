// The customer record as the forms write it, and what it must fulfil.
import type { Check } from '@/app/controls/form/checks'
import type { CustomerDetail } from '@/contract/customers'
import { isMobile } from '@/contract/phone'
import { isEmail } from '@/contract/email'

const FIELDS = [
  'customer_id',
  'name',
  'mobile_phone',
  'sex',
  'address',
  'contacts',
  'customer_code',
  'bind_phone',
  'more',
  'brand_list',
  'goods_cate_list',
  'c_rank_id',
  'cat_id',
  'facility',
  'facility_time',
  'salesman_id',
  'area',
  'qq',
  'email',
  'msn',
] as const satisfies (keyof CustomerDetail)[]

type Field = (typeof FIELDS)[number]
export type CustomerForm = Record<Exclude<Field, 'sex' | 'c_rank_id' | 'salesman_id'>, string> & {
  sex: number
  c_rank_id: number | ''
  salesman_id: number | ''
}

/** A stored customer, or a blank form. */
export const formOf = (stored: Partial<CustomerDetail> = {}) =>
  ({
    ...Object.fromEntries(FIELDS.map((field) => [field, String(stored[field] ?? '')])),
    sex: Number(stored.sex) || 1,
    c_rank_id: Number(stored.c_rank_id) || '',
    salesman_id: Number(stored.salesman_id) || '',
  }) as CustomerForm

export const checksOf = (form: CustomerForm, kept: (field: keyof CustomerForm) => boolean, adding?: boolean): Check[] => [
  ['客户名称', form.name, '请输入姓名'],
  ['联系人', form.contacts, '请输入联系人'],
  ['手机号', form.mobile_phone, '你还没填手机号'],
  ['手机号', kept('mobile_phone') || form.mobile_phone.length === 11, '手机号长度不对'],
  ['手机号', kept('mobile_phone') || isMobile(form.mobile_phone), '手机号格式不对'],
  ['客户编号', adding || form.customer_code, '请输入客户编号'],
  ['业务员', form.salesman_id, adding ? '请选择业务员' : '请填写业务员'],
  ['客户等级', form.c_rank_id, '请选择等级'],
  ['客户分类', !adding || form.cat_id, '请选择客户分类'],
  ['邮箱', !form.email || kept('email') || isEmail(form.email), '邮箱格式不对'],
]
