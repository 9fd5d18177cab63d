// The customer record as the forms write it, and what it must fulfil.
import type { CustomerDetail } from '@/contract/customers'
import { isMobile } from '@/contract/phone'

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

type Rule = [field: Field, passes: (value: unknown) => unknown, message: string]

const filled = (value: unknown) => String(value).trim()
const isEmail = (value: unknown) => !value || /^[\w-]+(\.[\w-]+)*@[\w-]+(\.[\w-]+)+$/.test(String(value))

const rules = (adding: boolean): Rule[] => [
  ['contacts', filled, '请输入联系人'],
  ['customer_code', adding ? () => true : filled, '请输入客户编号'],
  ['name', filled, '请输入姓名'],
  ['mobile_phone', filled, '你还没填手机号'],
  ['mobile_phone', (value) => String(value).length === 11, '手机号长度不对'],
  ['mobile_phone', (value) => isMobile(String(value)), '手机号格式不对'],
  ['email', isEmail, '邮箱格式不对'],
  ['salesman_id', Boolean, adding ? '请选择业务员' : '请填写业务员'],
  ['c_rank_id', Boolean, '请选择等级'],
  ['cat_id', adding ? filled : () => true, '请选择客户分类'],
]

/** What is wrong with the form: the first message of each field. */
export function faults(form: CustomerForm, adding: boolean): Partial<Record<Field, string>> {
  const found: Partial<Record<Field, string>> = {}
  for (const [field, passes, message] of rules(adding)) if (!passes(form[field])) found[field] ??= message
  return found
}
