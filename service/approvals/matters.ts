// What the forms send, and what each kind of request makes of it.
import {
  type CostLine,
  costTotal,
  DRAFT,
  INVOICING_TYPES,
  isOvertimeTooLong,
  type LastOrderRow,
  LEAVE_KINDS,
  leaveDays,
  ordersTotal,
  OVERTIME_TOO_LONG,
  OVERTIME_TYPES,
  REPORT_TYPES,
  REQUEST_INVOICE_TYPES,
  REQUEST_KIND,
  REQUEST_KINDS,
  type RequestKind,
  VEHICLE_COSTS,
} from '@/contract/approvals'
import { toFen } from '@/contract/money'
import { Customers, Suppliers } from '../books/tables/parties'
import { CompanyCars } from '../cars/tables'
import type { Booker } from '../core/endpoints'
import {
  day,
  type Field,
  id,
  ids,
  ignored,
  nested,
  number,
  oneOf,
  optional,
  records,
  refuse,
  text,
  texts,
  type Values,
} from '../core/fields'
import { Accounts } from '../core/session'
import type { Records } from '../core/store'
import { ExpenseCategories } from '../finance/tables'
import { DutyLogs } from '../staff/tables'
import { SupplierAccounts } from '../suppliers/tables'
import { purchasesToPay, salesOf } from './orders'
import type { Matter, StoredRequest } from './tables'

/** A day with its time, where it has one. */
export const moment =
  (label: string): Field<string> =>
  (value, name) => {
    const date = day(label)(value, name)
    const [, hour, rest] = /[ T](\d\d?)(:\d\d(?::\d\d)?)/.exec(text(label)(value, name)) ?? []
    return hour ? `${date} ${hour.padStart(2, '0')}${rest}` : date
  }

/** A number that is not below 0, as it was typed. */
const figure =
  (label: string): Field<string> =>
  (value, name) =>
    (number(label)(value, name) ?? 0) < 0 ? refuse(`${label}不能小于0`) : text(label)(value, name)

const codeOf = (table: object, label: string) => oneOf(['', ...Object.keys(table)], label)
const costLines = records(['id', 'money'], '费用明细')
const prose = (label: string) => text(label, { max: 2000 })

export const requestFields = {
  general_type: codeOf(REQUEST_KINDS, '申请类型'),
  reson: prose('事由'),
  audit_id: ids('审批人'),
  read_id: ids('抄送人'),
  image: texts('图片'),
  // The older forms know neither drafts nor customers, and leave both as they are.
  status: optional(oneOf(['', DRAFT], '状态')),
  customer_id: optional(id('客户')),
  customer_name: ignored,
  qj_type: codeOf(LEAVE_KINDS, '请假类型'),
  day: figure('请假天数'),
  start_time: moment('开始时间'),
  end_time: moment('结束时间'),
  bx_type: costLines,
  bx_money: figure('金额'),
  apply_time: moment('发生时间'),
  ty_type: text('通用类型', { max: 50 }),
  qk_type: nested({ reason: id('请款事由'), orders: ids('单据') }, '请款'),
  suppliers_id: id('收款单位'),
  account: text('收款账号', { max: 100 }),
  invoice_type: codeOf(REQUEST_INVOICE_TYPES, '发票类型'),
  tax_rate: figure('税率'),
  extend_info: nested(
    {
      work_time: day('加班日期'),
      work_type: codeOf(OVERTIME_TYPES, '加班时段'),
      work_start_time: text('开始加班时间', { max: 20 }),
      work_end_time: text('结束加班时间', { max: 20 }),
      work_time_total: figure('加班时长'),
      report_type: codeOf(REPORT_TYPES, '汇报类型'),
      now_report: prose('现在工作'),
      future_report: prose('计划工作'),
      now_title: text('标题'),
      duty_id: id('工作记录'),
      car_id: id('车辆'),
      star_mileage: figure('起始里程'),
      end_mileage: figure('截止里程'),
      refueling: figure('加油量'),
      bx_money: figure('费用金额'),
      bx_type: costLines,
      invoicing_type: codeOf(INVOICING_TYPES, '是否开票'),
      overhaul_time: moment('检修时间'),
      maintenance_time: moment('保养时间'),
      car_audit_time: moment('车审时间'),
      borrowinger: id('借支人'),
    },
    '申请',
  ),
}
export type SentRequest = Values<typeof requestFields>

type Reader = (sent: SentRequest, call: Booker, before?: StoredRequest) => Partial<Matter>

/**
 * The lines decide the amount; a total alone counts where they name none. A category that has gone since stays on its request.
 * Lines with a `fixed` name do without one: the applicant could not put it back.
 */
function costsOf({ records }: Booker, lines: SentRequest['bx_type'], total: string, before?: StoredRequest, fixed: string[] = []) {
  const costs = lines.map((line, at): CostLine => {
    const expenses_cate_id = id('费用类别')(line.id, '')
    const known =
      records.get(ExpenseCategories, expenses_cate_id) ?? before?.costs.find((each) => each.expenses_cate_id === expenses_cate_id)
    const cate_name = (expenses_cate_id ? known?.cate_name : fixed[at]) ?? refuse('没有找到费用类别')
    return { expenses_cate_id, cate_name, money: figure('金额')(line.money, '') }
  })
  return { costs, amount: costTotal(costs) || toFen(total) }
}

function customerOf({ records }: Booker, { customer_id }: SentRequest, before?: StoredRequest) {
  if (before && (customer_id ?? before.customer_id) === before.customer_id)
    return { customer_id: before.customer_id, customer_name: before.customer_name }
  return customer_id ? { customer_id, customer_name: records.need(Customers, customer_id).name } : {}
}

/** A supplier whose accounts are known is paid to no other. */
export function isForeignAccount(records: Records, suppliers_id: number, account = '') {
  const plain = (number: string) => number.replace(/\s/g, '')
  const known = account ? records.find(SupplierAccounts, { where: { suppliers_id } }) : []
  return known.length > 0 && !known.some(({ account_number }) => plain(account_number) === plain(account))
}

export function refuseForeignAccount(...[records, suppliers_id, account]: Parameters<typeof isForeignAccount>) {
  if (isForeignAccount(records, suppliers_id, account)) refuse('收款账号不是该供货商的账号，请重新选择')
}

/** A payment request asks for exactly what its orders come to. */
function paymentOf({ records }: Booker, { qk_type, bx_money, account }: SentRequest, offered: LastOrderRow[], what: string) {
  if (!qk_type.orders.length) refuse(`请选择${what}`)
  const orders = [...new Set(qk_type.orders)].map(
    (id) => offered.find((each) => each.id === id) ?? refuse(`有${what}已不能请款，请重新选择`),
  )
  const amount = ordersTotal(orders)
  if (amount <= 0) refuse('请款金额必须大于0')
  if (bx_money && toFen(bx_money) !== amount) refuse(`请款金额与${what}不符，请重新选择`)
  const { cate_name } = records.need(ExpenseCategories, qk_type.reason, '请选择请款事由')
  return { amount, qk_type: cate_name, own: { reason: qk_type.reason, account, orders } }
}

const READERS: Record<RequestKind, Reader> = {
  [REQUEST_KIND.leave]({ qj_type, day, start_time, end_time }) {
    if (!qj_type) refuse('请选择请假类型')
    if (!start_time || !end_time) refuse('请选择开始时间和结束时间')
    if (start_time.slice(0, end_time.length) > end_time) refuse('开始时间不能大于结束时间')
    return { qj_type, day: Number(day) || leaveDays(start_time, end_time), start_time, end_time }
  },

  [REQUEST_KIND.expenses](sent, call, before) {
    if (!sent.bx_type.length) refuse('请选择报销类型')
    const costs = costsOf(call, sent.bx_type, sent.bx_money, before)
    if (costs.amount <= 0) refuse('报销金额必须大于0')
    return { ...costs, ...customerOf(call, sent, before), apply_time: sent.apply_time }
  },

  // The older form asks for no type.
  [REQUEST_KIND.general]: ({ ty_type, general_type }) => (general_type && !ty_type ? refuse('请填写通用类型') : { ty_type }),

  [REQUEST_KIND.purchasePayment](sent, call, before) {
    const { suppliers_id, suppliers_name } = call.records.need(Suppliers, sent.suppliers_id, '请选择收款单位')
    refuseForeignAccount(call.records, suppliers_id, sent.account)
    const { own, ...payment } = paymentOf(call, sent, purchasesToPay(call.records, suppliers_id, before?.id), '采购单')
    return { ...payment, ...customerOf(call, sent, before), suppliers_id, own: { ...own, suppliers_name } }
  },

  [REQUEST_KIND.overtime]({ extend_info: { work_time, work_type, work_start_time, work_end_time, work_time_total } }) {
    if (![work_time, work_type, work_start_time, work_end_time, work_time_total].every(Boolean))
      refuse('请填写加班的日期、时段、时间和时长')
    if (isOvertimeTooLong(work_time_total, work_start_time, work_end_time)) refuse(OVERTIME_TOO_LONG)
    return { own: { work_time, work_type: Number(work_type), work_start_time, work_end_time, work_time_total } }
  },

  [REQUEST_KIND.report]({ extend_info: { report_type, now_report, future_report, now_title, duty_id } }, { records, account }) {
    if (!report_type || !now_report || !future_report) refuse('请填写汇报类型、现在工作和计划工作')
    if (duty_id && records.get(DutyLogs, duty_id)?.user_id !== account.user_id) refuse('没有找到工作记录')
    return { own: { report_type: Number(report_type), now_report, future_report, now_title, duty_id: String(duty_id || '') } }
  },

  [REQUEST_KIND.vehicle]({ extend_info: sent }, call, before) {
    const { id: car_id, car_number } = call.records.need(CompanyCars, sent.car_id, '请选择车辆')
    const { star_mileage, end_mileage, refueling, invoicing_type, overhaul_time, maintenance_time, car_audit_time } = sent
    if (end_mileage && Number(end_mileage) < Number(star_mileage)) refuse('截止里程不能小于起始里程')
    return {
      ...costsOf(call, sent.bx_type, sent.bx_money, before, VEHICLE_COSTS),
      car_id,
      own: { car_id, car_number, star_mileage, end_mileage, refueling, invoicing_type, overhaul_time, maintenance_time, car_audit_time },
    }
  },

  [REQUEST_KIND.salesPayment](sent, call, before) {
    const customer = customerOf(call, sent, before)
    const offered = salesOf(call.records, customer.customer_id || refuse('请选择客户'), before?.id, sent.qk_type.orders)
    const { own, ...payment } = paymentOf(call, sent, offered, '销售单')
    const tax_rate = Number(sent.tax_rate) || 0
    if (tax_rate > 100) refuse('税率不能大于100')
    return { ...payment, ...customer, own: { ...own, invoice_type: sent.invoice_type, tax_rate } }
  },

  [REQUEST_KIND.advance](sent, call, before) {
    const { user_id, user_name } = call.records.need(Accounts, sent.extend_info.borrowinger, '请选择借支人')
    if (!sent.bx_type.length) refuse('请选择借支类别')
    const costs = costsOf(call, sent.bx_type, sent.bx_money, before)
    if (costs.amount <= 0) refuse('借支金额必须大于0')
    return { ...costs, apply_time: sent.apply_time, own: { borrowinger: String(user_id), borrowinger_name: user_name } }
  },
}

const NO_MATTER: Matter = {
  qj_type: '',
  ty_type: '',
  qk_type: '',
  day: 0,
  start_time: '',
  end_time: '',
  apply_time: '',
  costs: [],
  amount: 0,
  customer_id: 0,
  customer_name: '',
  suppliers_id: 0,
  car_id: 0,
  own: {},
}

/** The older forms name no kind: the field that they fill tells it. A request never changes its kind. */
export function kindOf({ general_type, qj_type, bx_type }: SentRequest, before?: StoredRequest): RequestKind {
  const told = qj_type ? REQUEST_KIND.leave : bx_type.length ? REQUEST_KIND.expenses : REQUEST_KIND.general
  const kind = (Number(general_type) || told) as RequestKind
  return before && before.general_type !== kind ? refuse('申请类型不能修改') : kind
}

export const matterOf = (kind: RequestKind, ...given: Parameters<Reader>): Matter => ({ ...NO_MATTER, ...READERS[kind](...given) })
