import type { SampleQueries } from '@/app/testing/walk'
import { REQUEST_KIND, REQUEST_LIST } from '@/contract/approvals'
import { paths } from './paths'

export default (async (ask) => {
  const lists = [REQUEST_LIST.waiting, REQUEST_LIST.decided, REQUEST_LIST.copies]
  const requests = (await Promise.all(lists.map((type) => ask('/api/notice/apply_list', { type, limit: 50 })))).flatMap(({ data }) => data)
  const of = (kind: number) => ({
    order_information_index: requests.findLast(({ general_type }) => general_type === kind)!.id,
    read: 1,
    editRemarks: 1,
    pending_my_approval: 1,
  })
  const { leave, expenses, general, purchasePayment, overtime, report, vehicle } = REQUEST_KIND
  return {
    [paths.list]: [0, 1, 2, 3, 4, 5].map((currentTab) => ({ currentTab })),
    [paths.add]: Object.values(REQUEST_KIND).map((type) => ({ type })),
    [paths.edit]: [of(expenses), of(purchasePayment)],
    [paths.leaveDetails]: of(leave),
    [paths.expensesDetails]: of(expenses),
    [paths.generalDetails]: of(general),
    [paths.paymentDetails]: [of(purchasePayment), of(vehicle)],
    [paths.overtimeDetails]: of(overtime),
    [paths.reportDetails]: of(report),
    [paths.attachment]: { id: requests.find(({ file }) => file)!.id },
    [paths.classicLeaveEdit]: of(leave),
    [paths.classicExpensesEdit]: of(expenses),
    [paths.classicGeneralEdit]: of(general),
    [paths.classicLeaveDetails]: of(leave),
    [paths.classicExpensesDetails]: of(expenses),
    [paths.classicGeneralDetails]: of(general),
  }
}) satisfies SampleQueries
