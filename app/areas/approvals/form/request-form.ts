// The fields of the request forms: what they start with, how a stored request fills them, what is checked and what is sent.
import { watch } from 'vue'
import type { Check } from '@/app/controls/form/checks'
import { askService } from '@/app/shell/request'
import {
  type ApprovalRequest,
  type CostLine,
  costTotal,
  isOvertimeTooLong,
  type LastOrderRow,
  leaveCode,
  ordersTotal,
  OVERTIME_TOO_LONG,
  type Person,
  REQUEST_KIND,
  type RequestKind,
  VEHICLE_COSTS,
} from '@/contract/approvals'
import { REFUSED, rowsOf } from '@/contract/envelope'
import { yuan } from '@/contract/money'
import { writeList } from '@/contract/underscore-list'

const { leave, expenses, general, purchasePayment, overtime, report, vehicle, salesPayment, advance } = REQUEST_KIND

const OVERTIME = { work_time: '', work_type: '', work_start_time: '', work_end_time: '', work_time_total: '' }
const REPORT = { report_type: '', now_report: '', future_report: '', now_title: '', duty_id: '' }
const TRIP = {
  car_id: '',
  star_mileage: '',
  end_mileage: '',
  refueling: '',
  invoicing_type: '1',
  overhaul_time: '',
  maintenance_time: '',
  car_audit_time: '',
}
const OWN = {
  ...OVERTIME,
  ...REPORT,
  ...TRIP,
  car_number: '',
  borrowinger: '',
  borrowinger_name: '',
  suppliers_name: '',
  reason: '',
  account: '',
  invoice_type: '1',
  tax_rate: '0',
}

export const blankRequest = (general_type: RequestKind) => ({
  general_type,
  reson: '',
  image: [] as string[],
  curAudit: [] as Person[],
  curRead: [] as Person[],
  qj_type: '',
  day: '',
  start_time: '',
  end_time: '',
  ty_type: '',
  apply_time: '',
  customer_id: '',
  customer_name: '',
  suppliers_id: '',
  costs: general_type === vehicle ? VEHICLE_COSTS.map((cate_name): CostLine => ({ expenses_cate_id: 0, cate_name, money: '' })) : [],
  orders: [] as LastOrderRow[],
  ...OWN,
})
export type RequestForm = ReturnType<typeof blankRequest>

/** What the form does not find in a stored request under its own name. */
export function fromRequest({ audit, read, qj_type, bx_type_list, extend_info }: ApprovalRequest): Partial<RequestForm> {
  const own = Object.entries(extend_info).filter(([name]) => name in OWN)
  const vehicleCosts = extend_info.bx_type_array?.map(({ id, cate_name, cate_price }) => ({
    expenses_cate_id: id,
    cate_name,
    money: cate_price,
  }))
  return {
    ...Object.fromEntries(own.map(([name, value]) => [name, String(value)])),
    curAudit: audit.map(({ audit_id }) => audit_id),
    curRead: read.map(({ read_id }) => read_id),
    qj_type: qj_type && leaveCode(qj_type),
    costs: vehicleCosts ?? bx_type_list.map((line) => ({ ...line })),
    orders: [...(extend_info.orders ?? [])],
  }
}

/** A length follows the times of its form, until somebody types another one. */
export function propose(form: RequestForm, field: 'day' | 'work_time_total', lengthOf: (form: RequestForm) => number) {
  let proposed = 0
  watch(
    () => lengthOf(form),
    (length) => {
      // While the start is moved past the end, there is nothing to propose.
      if (!length) return
      if (!Number(form[field]) || Number(form[field]) === proposed) form[field] = String(length)
      proposed = length
    },
    { immediate: true },
  )
}

/** A new request and a draft go to their approvers with the save. A withdrawn one is only saved: it is sent again from its list. */
export const isUnsent = (editing: boolean, request?: ApprovalRequest) => !editing || !!request?.status

/** Finds the categories of a vehicle's cost lines. One that is certain to lack is added, where the user may. */
export async function bindVehicleCosts(lines: CostLine[], fillIn = (change: () => void) => change()) {
  const unbound = lines.filter((line) => !line.expenses_cate_id)
  if (!unbound.length) return
  const reply = await askService('/api/finance/expenses_cate')
  if (reply.status === REFUSED) return
  for (const line of unbound) {
    const { cate_name } = line
    const known = rowsOf(reply).find((each) => each.cate_name === cate_name)
    const cate_id = known?.id ?? (Number((await askService('/api/finance/expenses_cate_add', { cate_name })).data) || 0)
    fillIn(() => (line.expenses_cate_id = cate_id))
  }
}

const amountsCheck = (row: string, costs: CostLine[]): Check => [
  row,
  costs.every(({ money }) => /^\d*(\.\d{0,3})?$/.test(money) && money !== '.'),
  '金额不能小于0，且不能超出小数点后3位',
]

const CHECKS: Record<RequestKind, (form: RequestForm) => Check[]> = {
  [leave]: (form) => [
    ['请假类型', form.qj_type, '请假类型必选喔~'],
    ['开始时间', form.start_time, '开始时间必选喔~'],
    ['结束时间', form.end_time, '结束时间必选喔~'],
  ],
  [expenses]: (form) => [
    ['报销类型', form.costs, '报销类型必选喔~'],
    ['发生时间', form.apply_time, '发生时间必选喔~'],
    amountsCheck('合计', form.costs),
  ],
  [general]: (form) => [['通用类型', form.ty_type, '通用类型必填喔~']],
  [purchasePayment]: (form) => [
    ['收款单位', form.suppliers_id, '收款单位必选喔~'],
    ['采购单', form.orders, '采购单必选喔~'],
    ['请款事由', form.reason, '请款事由必选喔~'],
  ],
  [overtime]: (form) => [
    ['加班日期', form.work_time, '加班日期必选喔~'],
    ['加班时段', form.work_type, '加班时段必选喔~'],
    ['开始时间', form.work_start_time, '开始加班时间必选喔~'],
    ['结束时间', form.work_end_time, '结束加班时间必选喔~'],
    ['加班时长', form.work_time_total, '加班时长必填喔~'],
    ['加班时长', !isOvertimeTooLong(form.work_time_total, form.work_start_time, form.work_end_time), OVERTIME_TOO_LONG],
    ['加班缘由', form.reson, '加班缘由必填喔~'],
  ],
  [report]: (form) => [
    ['汇报类型', form.report_type, '汇报类型必选喔~'],
    ['现在工作', form.now_report, '现在工作必填喔~'],
    ['计划工作', form.future_report, '计划工作必填喔~'],
  ],
  [vehicle]: (form) => [['车牌号', form.car_id, '车牌号必选喔~']],
  [salesPayment]: (form) => [
    ['客户', form.customer_id, '客户必选喔~'],
    ['销售单', form.orders, '销售单必选喔~'],
    ['请款事由', form.reason, '请款事由必选喔~'],
  ],
  [advance]: (form) => [
    ['借支人', form.borrowinger, '借支人必选喔~'],
    ['借支类别', form.costs, '借支类别必选喔~'],
  ],
}
export const checksOf = (form: RequestForm): Check[] => [...CHECKS[form.general_type](form), ['审批人', form.curAudit, '审批人必选喔~']]

const idsOf = (people: Person[]) => people.map(({ user_id }) => user_id).join()
const taken = (form: RequestForm, fields: object) => Object.fromEntries(Object.entries(form).filter(([name]) => name in fields))

export const costFields = ({ costs }: RequestForm) => ({
  bx_type: writeList(costs.map(({ expenses_cate_id, money }) => [expenses_cate_id, money])),
  bx_money: yuan(costTotal(costs)),
})
const customerFields = ({ customer_id, customer_name }: RequestForm) => ({ customer_id, customer_name })
const paymentFields = (form: RequestForm) => ({
  account: form.account,
  qk_type: JSON.stringify({ reason: Number(form.reason), orders: form.orders.map(({ id }) => id) }),
  bx_money: yuan(ordersTotal(form.orders)),
  ...customerFields(form),
})

const FIELDS: Record<RequestKind, (form: RequestForm) => object> = {
  [leave]: ({ qj_type, start_time, end_time }) => ({ qj_type, start_time, end_time }),
  [expenses]: (form) => ({ ...costFields(form), apply_time: form.apply_time, ...customerFields(form) }),
  [general]: ({ ty_type }) => ({ ty_type }),
  [purchasePayment]: (form) => ({ ...paymentFields(form), suppliers_id: form.suppliers_id }),
  [overtime]: (form) => ({ extend_info: { ...taken(form, OVERTIME), work_type: Number(form.work_type) } }),
  [report]: (form) => ({ extend_info: { ...taken(form, REPORT), report_type: Number(form.report_type) } }),
  [vehicle]: (form) => ({ extend_info: { ...taken(form, TRIP), ...costFields(form) } }),
  [salesPayment]: (form) => ({ ...paymentFields(form), invoice_type: form.invoice_type, tax_rate: form.tax_rate || 0 }),
  [advance]: (form) => ({ extend_info: { borrowinger: String(form.borrowinger) }, ...costFields(form), apply_time: form.apply_time }),
}

/** What the older forms and the newer one send alike. */
export const commonFields = (form: RequestForm) => ({
  qj_type: '',
  bx_type: '',
  ty_type: '',
  reson: form.reson,
  day: '',
  bx_money: '',
  start_time: '',
  end_time: '',
  audit_id: idsOf(form.curAudit),
  read_id: idsOf(form.curRead),
  image: form.image,
})

export const requestOf = (form: RequestForm, status: string) => ({
  general_type: form.general_type,
  ...commonFields(form),
  day: form.day || 0,
  status,
  apply_time: '',
  customer_id: '',
  customer_name: '',
  ...FIELDS[form.general_type](form),
})
