import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { REQUEST_KIND } from '@/contract/approvals'
import { paths } from './paths'

const form = () => import('./form/RequestForm.vue')
const details = () => import('./details/RequestDetails.vue')
const classicForm = () => import('./classic/ClassicForm.vue')
const classicDetails = () => import('./classic/ClassicDetails.vue')
const { leave, expenses, general } = REQUEST_KIND

export default {
  [paths.list]: () => import('./lists/ApprovalCentre.vue'),
  [paths.personal]: () => import('./lists/PersonalRequests.vue'),
  [paths.purchaseRequests]: () => import('./lists/PurchaseRequests.vue'),
  [paths.add]: form,
  [paths.edit]: screenWith(form, { editing: true }),
  [paths.leaveDetails]: details,
  [paths.expensesDetails]: details,
  [paths.generalDetails]: details,
  [paths.paymentDetails]: details,
  [paths.overtimeDetails]: details,
  [paths.reportDetails]: details,
  [paths.attachment]: () => import('./details/RequestAttachment.vue'),
  [paths.classicList]: () => import('./classic/ClassicList.vue'),
  [paths.classicLeave]: screenWith(classicForm, { kind: leave }),
  [paths.classicExpenses]: screenWith(classicForm, { kind: expenses }),
  [paths.classicGeneral]: screenWith(classicForm, { kind: general }),
  [paths.classicLeaveEdit]: screenWith(classicForm, { kind: leave, editing: true }),
  [paths.classicExpensesEdit]: screenWith(classicForm, { kind: expenses, editing: true }),
  [paths.classicGeneralEdit]: screenWith(classicForm, { kind: general, editing: true }),
  [paths.classicLeaveDetails]: classicDetails,
  [paths.classicExpensesDetails]: classicDetails,
  [paths.classicGeneralDetails]: classicDetails,
} satisfies PageTable
