// What cards and details say of a request of each kind.
import type { Fact, Facts } from '@/app/controls/card/facts'
import {
  type ApprovalRequest,
  type PayLogEntry,
  REQUEST_INVOICE_TYPES,
  INVOICING_TYPES,
  REPORT_TYPES,
  REQUEST_KIND,
  REQUEST_TAGS,
  type RequestKind,
  OVERTIME_TYPES,
} from '@/contract/approvals'
import { money } from '@/contract/money'
import type { State } from '@/contract/states'

const named = (table: Record<string, string>, code?: string | number) => table[code ?? ''] ?? code
const span = (from?: string, to?: string) => (from || to) && `${from}~${to}`

/** The caption of the free text, and of the amount. */
export const KIND_WORDS: Record<RequestKind, { title: string; reason: string; hint?: string; amount?: string }> = {
  1: { title: '请假申请', reason: '请假缘由', hint: '请输入请假事理' },
  2: { title: '报销申请', reason: '报销事理', amount: '报销金额' },
  3: { title: '通用申请', reason: '通用事理' },
  4: { title: '采购请款申请', reason: '摘要', hint: '请输入请款摘要', amount: '请款金额' },
  5: { title: '加班申请', reason: '加班缘由' },
  6: { title: '工作汇报', reason: '工作计划' },
  7: { title: '车辆申请', reason: '备注', amount: '费用金额' },
  8: { title: '销售请款申请', reason: '摘要', hint: '请输入请款摘要', amount: '请款金额' },
  9: { title: '借支', reason: '借支明细', amount: '借支金额' },
}

export const amountOf = ({ bx_money }: ApprovalRequest) => money(bx_money) || undefined

/** Its orders may have been paid otherwise. */
export function payState({ is_pay, settled }: PayLogEntry): State {
  if (is_pay) return { name: '已付款', tone: 'good' }
  return settled ? { name: '已结清', tone: 'good' } : { name: '待付款', tone: 'wait' }
}

export const unusedAdvance = (advance: string) => `还有 ${money(advance)} 没有用，可在“供货商付款”里抵扣`

/** Paid from the till once more, what he spent would leave it twice. */
export const ADVANCE_BACK = '借支全数记入“备用金明细”，花掉的再从备用金报销'

export const ACCOUNT_GONE = ' 已不是该供货商的账号，请勿付款。请取消申请，再重新请款'

/** The account of the payee; in red where no money may go there any more. */
const accountFact = ({ account, account_gone }: ApprovalRequest['extend_info']): Fact =>
  account_gone ? { text: `${account}${ACCOUNT_GONE}`, tone: 'bad' } : account

/** Whoever pays all that is asked for pays this again. */
const aheadFact = ({ supplier_advance }: ApprovalRequest['extend_info']): Fact =>
  supplier_advance && { text: unusedAdvance(supplier_advance), tone: 'wait' }

/** An approved request for money is done only when it is paid. */
export function stateOf({ state, extend_info: { pay_log } }: ApprovalRequest): State | undefined {
  if (!pay_log.length) return REQUEST_TAGS[state]
  const open = pay_log.find(({ is_pay }) => !is_pay)
  return open ? payState(open) : { name: '已付款', tone: 'good' }
}

export function mainFacts(request: ApprovalRequest): Facts {
  const { extend_info: own } = request
  switch (request.general_type) {
    case REQUEST_KIND.leave:
      return {
        请假类型: request.qj_type,
        请假天数: request.day,
        请假时间: span(request.start_time, request.end_time),
      }
    case REQUEST_KIND.expenses:
      return { 报销类型: request.bx_type }
    case REQUEST_KIND.general:
      return { 通用类型: request.ty_type }
    case REQUEST_KIND.purchasePayment:
    case REQUEST_KIND.salesPayment:
      return {
        请款理由: request.qk_type,
        收款单位: own.suppliers_name ?? request.customer_name,
        收款账号: accountFact(own),
        预付款: aheadFact(own),
      }
    case REQUEST_KIND.overtime:
      return {
        加班日期: own.work_time,
        加班时段: named(OVERTIME_TYPES, own.work_type),
        加班时间: span(own.work_start_time, own.work_end_time),
        加班时长: `${own.work_time_total}小时`,
      }
    case REQUEST_KIND.report:
      return { 汇报类型: named(REPORT_TYPES, own.report_type), 现在工作: own.now_report, 计划工作: own.future_report }
    case REQUEST_KIND.vehicle:
      return { 车牌号: own.car_number }
    case REQUEST_KIND.advance:
      return { 借支人: own.borrowinger_name, 借支类别: request.bx_type }
  }
}

/** What only the details have room for. */
export const furtherFacts = ({ general_type, apply_time, customer_name, extend_info: own }: ApprovalRequest): Facts => ({
  [general_type === REQUEST_KIND.advance ? '借支日期' : '发生时间']: apply_time,
  客户: general_type !== REQUEST_KIND.salesPayment && customer_name,
  发票类型: named(REQUEST_INVOICE_TYPES, own.invoice_type),
  税率: !!own.tax_rate && `${own.tax_rate}%`,
  起始里程: own.star_mileage,
  截止里程: own.end_mileage,
  加油量: own.refueling,
  是否开票: named(INVOICING_TYPES, own.invoicing_type),
  检修时间: own.overhaul_time,
  保养时间: own.maintenance_time,
  车审时间: own.car_audit_time,
})
