// The requests by which money is collected from a customer.
import { type PayRow, settledList, type Settlement, sumsOf } from '@/app/pickers/settlement/settlement'
import { SETTLED_TYPE } from '@/contract/finance'
import { yuan } from '@/contract/money'
import { writeList } from '@/contract/underscore-list'

/** With three decimals, as receipts have always written it. */
const total = (rows: PayRow[]) => `${yuan(sumsOf(rows).sum)}0`

/** For documents of one customer. */
export const documentsRequest = (rows: PayRow[], { bill_type, pay_type, pay_name, amounts, note }: Settlement, customer_id: string) => ({
  pay_list: settledList(rows, SETTLED_TYPE.order),
  back_list: settledList(rows, SETTLED_TYPE.returnBill),
  pay_name,
  total_pay_price: amounts.total_pay_price,
  total_price: total(rows),
  pay_type,
  bill_type,
  id: '',
  note,
  customer_id,
  zekou: amounts.zekou,
  zekou_price: amounts.zekou_price,
})

/** For orders ticked in the list: they know their customer themselves. */
export const ordersRequest = (rows: PayRow[], { bill_type, pay_type, pay_name, amounts, note }: Settlement) => ({
  pay_list: writeList(rows.map((row) => [row.id, row.isShow ? row.checkout_price : '0.00'])),
  pay_name,
  total_pay_price: amounts.total_pay_price,
  total_price: total(rows),
  pay_type,
  bill_type,
  id: '',
  note,
})
