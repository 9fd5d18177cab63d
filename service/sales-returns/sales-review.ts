import { REVIEW_TYPE } from '@/contract/books'
import { yuan } from '@/contract/money'
import { BILL_STATE, type BillState } from '@/contract/sales-returns'
import { type ReviewKind, salesWhere } from '../finance/review'
import { ReturnBills } from './tables'

const waitingIn = (status: BillState, type: ReviewKind<'customer'>['type']): ReviewKind<'customer'> => ({
  type,
  waiting: ({ records }, filter, limit) =>
    records
      .find(ReturnBills, { where: { status, ...salesWhere(filter) }, order: ['-add_time', '-id'], limit })
      .map(({ id, order_sn, customer_name, user_name, add_time, order_amount, goods_names, note }) => ({
        id,
        type,
        order_id: id,
        order_sn,
        customer_name,
        user_name,
        add_time,
        order_amount: yuan(-order_amount),
        goods_names,
        // A change is asked for without a reason.
        note: status === BILL_STATE.waits ? note : '',
      })),
})

export default [waitingIn(BILL_STATE.waits, REVIEW_TYPE.returnBill), waitingIn(BILL_STATE.changeAsked, REVIEW_TYPE.returnBillChange)]
