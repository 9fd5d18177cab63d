// The requests by which money is collected from a customer.
import { amountsOf } from '@/app/pickers/settlement/amounts'
import { type PayRow, settledList, type Settlement, sumsOf } from '@/app/pickers/settlement/settlement'
import { SETTLED_TYPE } from '@/contract/finance'
import { yuan } from '@/contract/money'
import { writeList } from '@/contract/underscore-list'

/** What both requests say of the receipt itself. */
function receiptFields(rows: PayRow[], { bill_type, pay_type, pay_name, said, note }: Settlement) {
  const { sum } = sumsOf(rows)
  const { total_pay_price, advance_price } = amountsOf(said, sum)
  // With three decimals, as receipts have always written it.
  return { pay_name, total_pay_price, total_price: `${yuan(sum)}0`, advance_price, pay_type, bill_type, id: '', note }
}

/** For documents of one customer. */
export function documentsRequest(rows: PayRow[], receipt: Settlement, customer_id: string) {
  const { zekou, zekou_price } = amountsOf(receipt.said, sumsOf(rows).sum)
  return {
    pay_list: settledList(rows, SETTLED_TYPE.order),
    back_list: settledList(rows, SETTLED_TYPE.returnBill),
    ...receiptFields(rows, receipt),
    customer_id,
    zekou,
    zekou_price,
  }
}

/** For orders ticked in the list: they know their customer themselves. */
export const ordersRequest = (rows: PayRow[], receipt: Settlement) => ({
  pay_list: writeList(rows.map((row) => [row.id, row.isShow ? row.checkout_price : '0.00'])),
  ...receiptFields(rows, receipt),
})
