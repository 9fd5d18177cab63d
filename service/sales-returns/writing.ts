// Writing a return bill: a new one, or one that still waits for finance.
import { DECISION } from '@/contract/books'
import { wayOfCode } from '@/contract/finance'
import { readNumber, sumOf, yuan } from '@/contract/money'
import { BILL_REFUND, BILL_STATE } from '@/contract/sales-returns'
import { accountFor } from '../books/money'
import { UNSETTLED } from '../books/settlement'
import { Customers } from '../books/tables/parties'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { dayAndTime, given, id, ignored, oneOf, optional, refuse, required, text, type Values } from '../core/fields'
import { nextNumber } from '../core/numbers'
import { refuseUnknown } from '../core/references'
import { Accounts } from '../core/session'
import { billLines, claimSales, linesOf, refuseUnpaid, storeLines } from './lines'
import { undoBill } from './road'
import { type ReturnBill, ReturnBills } from './tables'

/** A key that a form does not send keeps its stored value. */
export const billFields = {
  order_id: id('退货单'),
  goods_list: billLines,
  customerid: required(id('客户'), '客户'),
  pay_type: oneOf(['', BILL_REFUND.paidBack, BILL_REFUND.setOff], '退款类型'),
  back_type: oneOf(['', '0', '1', '2', '3'], '付款方式'),
  pay_name: text('付款账号'),
  add_time: dayAndTime('退货日期'),
  salesman_id: optional(id('业务员')),
  note: optional(text('备注')),
  address: optional(text('地址')),
  order_contacts: optional(text('联系人')),
  mobile_phone: optional(text('联系电话')),
  contacts_phone: optional(text('联系电话')),
  tax_rate: optional(text('税率')),
  bill_title_marke: optional(text('眉头备注')),
  // The service adds the lines up itself, and every bill goes to finance.
  arrears_price: ignored,
  is_plan: ignored,
  no_audit: ignored,
}

const newBill = ({ records, account }: Booker) =>
  records.add(ReturnBills, {
    ...UNSETTLED,
    order_sn: nextNumber(records, 'XT'),
    status: BILL_STATE.waits,
    is_back: DECISION.waits,
    user_id: account.user_id,
    user_name: account.user_name,
    add_time: clock.now(),
    written_at: clock.now(),
    customer_id: 0,
    customer_name: '',
    goods_names: '',
    attr_values: '',
    order_amount: 0,
    salesman_id: 0,
    refund: BILL_REFUND.setOff,
    back_type: 0,
    pay_name: '',
    account_id: 0,
    note: '',
    address: '',
    order_contacts: '',
    mobile_phone: '',
    tax_rate: '',
    bill_title_marke: '',
  })

const joined = (names: string[]) => [...new Set(names)].join(' ')

export function saveBill(call: Booker, sent: Values<typeof billFields>): ReturnBill {
  const { records } = call
  const { order_id, goods_list, customerid, pay_type, add_time, contacts_phone, ...terms } = sent
  const stored = order_id ? undoBill(call, order_id, '修改') : newBill(call)
  const customer = records.need(Customers, customerid)
  if (!goods_list.length) refuse('请添加商品')
  refuseUnknown(records, Accounts, '业务员', sent.salesman_id, stored.salesman_id)

  const linesBefore = linesOf(records, stored.id)
  const lines = storeLines(records, stored.id, customerid, goods_list)
  claimSales(records, { ...stored, customer_id: customerid }, lines)
  const amount = sumOf(lines, (line) => line.amount)
  if (readNumber(yuan(amount)) === undefined) refuse('退货金额太大')

  const refund = pay_type || BILL_REFUND.setOff
  const back_type = Number(sent.back_type)
  // The account may have got another name since the bill was written.
  const kept = back_type === stored.back_type && sent.pay_name === stored.pay_name ? stored.account_id : 0
  const choice = { id: kept, way: wayOfCode(back_type), name: sent.pay_name }
  const written = {
    ...given({ ...terms, mobile_phone: sent.mobile_phone ?? contacts_phone }),
    customer_id: customerid,
    customer_name: customer.name,
    goods_names: joined(lines.map((line) => line.goods_name)),
    attr_values: joined(lines.map((line) => line.attr_value)),
    // A day alone takes the hour that the bill has.
    add_time: add_time + stored.add_time.slice(add_time.length),
    order_amount: -amount,
    refund,
    back_type,
    account_id: refund === BILL_REFUND.paidBack ? accountFor(records, choice, '请选择付款账号').id : 0,
  }
  const bill = records.edit(ReturnBills, stored.id, written, linesBefore, lines)!
  refuseUnpaid(records, bill, linesOf(records, bill.id))
  return bill
}
