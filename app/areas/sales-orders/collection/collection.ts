// The requests by which money is collected from a customer.
import { type PayRow, settledList, settledLists, type Settlement, sumsOf } from '@/app/pickers/settlement/settlement'
import { SETTLED_TYPE } from '@/contract/finance'
import { yuan } from '@/contract/money'
import { SETTLED_KINDS } from '@/contract/sales-orders'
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

/** Everything that a receipt form can say; `id` names a waiting form that this one replaces. */
export const wholeRequest = (rows: PayRow[], receipt: Settlement, customer_id: string | number, id: string | number = '') => {
  const { bill_type, pay_type, pay_name, amounts, note, no_audit } = receipt
  return {
    ...settledLists(rows, SETTLED_KINDS),
    customer_id,
    pay_name,
    pay_type,
    note,
    total_pay_price: amounts.total_pay_price,
    total_price: yuan(sumsOf(rows).sum),
    bill_type,
    zekou_price: amounts.zekou_price,
    id,
    zekou: amounts.zekou,
    advance_price: amounts.advance_price,
    no_audit: no_audit ? 1 : 0,
  }
}
