// Anybody files requests and is asked to decide; `road.ts` says who may do what with each.
import { DRAFT, REQUEST_KIND, REQUEST_STATE, REQUEST_STEP } from '@/contract/approvals'
import { done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { id, ids, oneOf, refuse, required, text } from '../core/fields'
import { Accounts } from '../core/session'
import type { Records } from '../core/store'
import { FILED } from './lists'
import { refuseForeignAccount, requestFields } from './matters'
import { leftToPay, purchasesToPay, salesOf } from './orders'
import { decide, halt, readable, type Request, requestTo, revoke, sendAnew } from './road'
import { personOf, requestRow } from './rows'
import { ApprovalCopies, ApprovalRequests, ApprovalSteps } from './tables'
import { addCopies, approver, saveRequest } from './writing'

const request = id('申请')
const remark = text('审批备注')

const colleagues = (records: Records, depart_id = 0) =>
  rows(records.find(Accounts, { where: { is_enabled: 1, depart_id: depart_id || undefined }, order: ['id'] }).map(personOf))

/** While it lay still, its approvers may have left and its orders been paid. */
function refuseIfStale(records: Records, request: Request) {
  for (const { user_id } of request.steps) approver(records, user_id)
  if (request.suppliers_id) refuseForeignAccount(records, request.suppliers_id, request.own.account)
  const left = leftToPay(records, request)
  if (left !== undefined && left !== request.amount) refuse('所选单据已付款或另有请款，请重新选择')
}

const DEEDS: Record<string, string> = { cancel: '撤回申请', again: '重新提交申请', cancel_apply: '取消申请' }

export default {
  '/api/notice/apply_add': writingOnce('anyone', '提交申请', requestFields, (sent, call) =>
    done(sent.status === DRAFT ? '已存草稿' : '提交成功', 0, { id: saveRequest(call, sent) }),
  ),

  '/api/notice/self_edit': writing('anyone', '修改申请', { id: request, ...requestFields }, (sent, call) =>
    done('修改成功', 0, { id: saveRequest(call, sent, requestTo('edit', call, sent.id)) }),
  ),

  '/api/notice/del_genral': writing('anyone', '删除申请草稿', { id: request }, ({ id }, call) => {
    if (readable(call, id).state !== REQUEST_STATE.draft) refuse('只能删除草稿')
    call.records.removeAll(ApprovalSteps, { request_id: id })
    call.records.removeAll(ApprovalCopies, { request_id: id })
    call.records.remove(ApprovalRequests, id)
    return done('删除成功')
  }),

  '/api/notice/apply_info': endpoint('anyone', { id: request }, ({ id }, call) => {
    const read = readable(call, id)
    const copy = read.copies.find(({ user_id, is_read }) => user_id === call.account.user_id && !is_read)
    if (copy) Object.assign(copy, call.records.change(ApprovalCopies, copy.id, { is_read: 1 }))
    return found(requestRow(call, read))
  }),

  '/api/notice/apply_edit': writing(
    'anyone',
    ({ type, audit_status }) => DEEDS[String(type)] ?? (audit_status === REQUEST_STEP.pass.audit_status ? '通过申请' : '拒绝申请'),
    {
      id: request,
      type: oneOf(['apply', 'cancel', 'again', 'cancel_apply'], '操作'),
      audit_status: oneOf(['1', '-1', '-2', '0', ''], '审批状态'),
      audit_ps: remark,
    },
    ({ id, type, audit_status, audit_ps }, call) => {
      const { records } = call
      switch (type) {
        case REQUEST_STEP.withdraw.type:
          halt(records, requestTo('withdraw', call, id).id, REQUEST_STATE.withdrawn)
          return done('已撤回')
        case REQUEST_STEP.cancel.type:
          halt(records, requestTo('cancel', call, id).id, REQUEST_STATE.cancelled)
          return done('申请已取消')
        case REQUEST_STEP.again.type: {
          const resting = requestTo('again', call, id)
          refuseIfStale(records, resting)
          sendAnew(records, resting)
          return done('提交成功')
        }
        default: {
          const passes = audit_status === REQUEST_STEP.pass.audit_status
          if (!passes && audit_status !== REQUEST_STEP.refuse.audit_status) refuse('审批状态不正确')
          decide(call, requestTo('decide', call, id), passes, audit_ps)
          return done(passes ? '已通过' : '已拒绝')
        }
      }
    },
  ),

  '/api/notice/apply': writing('anyone', '撤销审批', { id: request }, ({ id }, call) => {
    revoke(call, requestTo('revoke', call, id))
    return done('已撤销审批')
  }),

  '/api/notice/change_ps': writing('anyone', '修改审批备注', { id: id('审批记录'), audit_ps: remark }, ({ id, audit_ps }, call) => {
    const step = call.records.need(ApprovalSteps, id)
    if (step.user_id !== call.account.user_id) refuse('只能修改自己的审批备注')
    call.about(readable(call, step.request_id).id)
    call.records.change(ApprovalSteps, id, { audit_ps })
    return done('修改备注成功', 0)
  }),

  '/api/notice/add_read': writing('anyone', '添加抄送人', { id: request, read_id: required(ids('抄送人'), '抄送人') }, (sent, call) => {
    addCopies(call.records, requestTo('copy', call, sent.id).id, sent.read_id)
    return done('抄送成功')
  }),

  '/api/notice/get_audit_user': endpoint('anyone', { depart_id: id('部门') }, ({ depart_id }, { records }) =>
    colleagues(records, depart_id),
  ),

  '/api/notice/get_audit_user_list': endpoint('anyone', { id: request }, ({ id }, call) => {
    readable(call, id)
    return colleagues(call.records)
  }),

  // With `id`, the orders of that request count as free: its form offers them again.
  '/api/notice/get_last_order': endpoint('anyone', { suppliers_id: id('收款单位'), id: request }, ({ suppliers_id, id }, { records }) =>
    rows(purchasesToPay(records, suppliers_id, id)),
  ),

  '/api/notice/get_customer_last_order': endpoint('anyone', { customer_id: id('客户'), id: request }, ({ customer_id, id }, { records }) =>
    rows(customer_id ? salesOf(records, customer_id, id) : []),
  ),

  // No form keeps customers' accounts: they are those that earlier requests were paid to.
  '/api/custom/account_list': endpoint('anyone', { customer_id: id('客户') }, ({ customer_id }, { records }) => {
    const earlier = records.find(ApprovalRequests, { where: { ...FILED, general_type: REQUEST_KIND.salesPayment, customer_id }, limit: 50 })
    return rows([...new Set(earlier.flatMap(({ own }) => own.account || []))].map((account_number) => ({ account_number })))
  }),
}
