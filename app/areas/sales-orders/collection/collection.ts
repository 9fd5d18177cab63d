// The requests by which money is collected from a customer.
import { amountsOf } from '@/app/pickers/settlement/amounts'
import { openAsRead, type PayRow, settledList, type Settlement, sumsOf } from '@/app/pickers/settlement/settlement'
import { SETTLED_TYPE } from '@/contract/finance'
import { toFen, yuan } from '@/contract/money'
import { writeList } from '@/contract/underscore-list'

/** What both requests say of the receipt itself. */
function receiptFields(rows: PayRow[], { bill_type, pay_type, pay_name, said, note }: Settlement) {
  const { sum } = sumsOf(rows)
  const { total_pay_price, advance_price } = amountsOf(said, sum)
  // With three decimals, as receipts have always written it.
  return {
    pay_name,
    total_pay_price,
    total_price: `${yuan(sum)}0`,
    advance_price,
    pay_type,
    bill_type,
    id: '',
    note,
    arrears_price: openAsRead(rows),
  }
}

function discountFields(rows: PayRow[], { said }: Settlement) {
  const { zekou, zekou_price } = amountsOf(said, sumsOf(rows).sum)
  return { zekou, zekou_price }
}

/** For documents of one customer. */
export const documentsRequest = (rows: PayRow[], receipt: Settlement, customer_id: string) => ({
  pay_list: settledList(rows, SETTLED_TYPE.order),
  back_list: settledList(rows, SETTLED_TYPE.returnBill),
  ...receiptFields(rows, receipt),
  customer_id,
  ...discountFields(rows, receipt),
})

/** For orders ticked in the list: they know their customer themselves, and have a discount only where too little came. */
export function ordersRequest(rows: PayRow[], receipt: Settlement) {
  const discount = discountFields(rows, receipt)
  return {
    pay_list: writeList(rows.map((row) => [row.id, row.isShow ? row.checkout_price : '0.00'])),
    ...receiptFields(rows, receipt),
    ...(toFen(discount.zekou_price) && discount),
  }
}
