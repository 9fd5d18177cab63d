// Payments outside a form: booked at once, and spread over what is open.
import { SETTLED_TYPE } from '@/contract/finance'
import { yuan } from '@/contract/money'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { type Field, money, refuse, required, text } from '../core/fields'
import { nextNumber } from '../core/numbers'
import { bookPayment } from './debts'
import { freeDocuments, spread } from './loose'
import { accountFor } from './money'
import type { DocumentKey } from './settlement'
import { customer, type Party, SIDES, standingOf, supplier } from './sides'

interface SentPayment {
  /** fen: what is paid, and what is let off */
  price: number
  discount_price?: number
  /** the way or the account as the form names it, unless the account is known */
  pay_name?: string
  account_id?: number
  marke?: string
  /** the orders that it is meant for: they come before all other debt */
  orders?: number[]
  /** the document that asked for it; the logs show its number */
  bill_sn?: string
}

/** 0 may be paid beside a discount, but it has to be typed. */
const paid: Field<number> = (value, name) => money('实付金额')(required(text('实付金额'), '实付金额')(value, name), name)

/** What the payment page sends, whoever pays. */
export const PAYMENT_FIELDS = { pay_name: text('付款方式'), price: paid, discount_price: money('折扣金额'), marke: text('备注') }

function pay(call: Booker, party: Party, { price, discount_price = 0, pay_name = '', marke = '', orders = [], ...sent }: SentPayment) {
  const { records, account } = call
  const { Payments, payment: own, words } = SIDES[party.side]
  if (price < 0 || discount_price < 0) refuse('金额不能小于0')
  if (!price && !discount_price) refuse('请输入实付金额')
  const { name: party_name, arrears } = standingOf(records, party)
  const left = Math.max(0, arrears - price)
  if (discount_price > left) refuse(`这次${words.pay}后只欠${yuan(left)}，折扣不能超过它`)
  const account_id = price ? accountFor(records, { id: sent.account_id, name: pay_name }).id : 0
  const isMeant = ({ type, id }: DocumentKey) => type === SETTLED_TYPE.order && orders.includes(id)
  const payment_sn = sent.bill_sn || nextNumber(records, own.prefix)
  const payment = records.add(Payments, {
    party_id: party.id,
    price,
    discount_price,
    account_id,
    marke,
    user_id: account.user_id,
    payment_sn,
    add_time: clock.now(),
  })
  const bill = { kind: own.kind, id: payment.id, sn: payment_sn, party_name }
  if (orders.length) spread(call, party, freeDocuments(records, party).filter(isMeant), price, { bill, account_id })
  bookPayment(call, bill, party, { money: price, account_id, discount: discount_price, note: marke })
  return payment
}

/** A customer pays: first the debt that stands on no document, then the oldest documents. */
export const collectFromCustomer = (call: Booker, customer_id: number, sent: SentPayment) => pay(call, customer(customer_id), sent)

/** The same towards a supplier. */
export const paySupplier = (call: Booker, suppliers_id: number, sent: SentPayment) => pay(call, supplier(suppliers_id), sent)
