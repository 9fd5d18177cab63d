// Payments outside a form: booked at once, and spread over what is open.
import { SETTLED_TYPE } from '@/contract/finance'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { type Field, money, refuse, required, text } from '../core/fields'
import { nextNumber } from '../core/numbers'
import type { Bill } from './bills'
import { bookPayment } from './debts'
import { accountFor } from './money'
import { openDocuments, type SettledDocument, settle } from './settlement'
import { changeDebts, customer, type Party, SIDES, standingOf, supplier } from './sides'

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

/** Documents that a form holds are that form's to settle. */
const payable = (call: Booker, party: Party) => openDocuments(call.records, party).filter(({ open, form_id }) => open > 0 && !form_id)

/** Moves up to `most` of what was paid on no document onto these, in their order. */
function spread(call: Booker, bill: Bill, party: Party, documents: SettledDocument[], most: number, account_id: number) {
  let left = most
  for (const document of documents) {
    const amount = Math.min(left, document.open)
    if (amount <= 0) break
    settle(call, bill, party.side, document, amount, account_id)
    left -= amount
  }
  changeDebts(call.records, party, { loose: standingOf(call.records, party).loose + most - left })
}

/** What was paid beyond the loose debt settles the oldest documents, so that none of them is collected again. */
export function spreadOverpayment(call: Booker, bill: Bill, party: Party, account_id = 0) {
  const { loose } = standingOf(call.records, party)
  if (loose < 0) spread(call, bill, party, payable(call, party), -loose, account_id)
}

function pay(call: Booker, party: Party, { price, discount_price = 0, pay_name = '', marke = '', orders = [], ...sent }: SentPayment) {
  const { records, account } = call
  const { Payments, payment: own } = SIDES[party.side]
  if (price < 0 || discount_price < 0) refuse('金额不能小于0')
  if (!price && !discount_price) refuse('请输入实付金额')
  const party_name = standingOf(records, party).name
  const account_id = price ? accountFor(records, { id: sent.account_id, name: pay_name }).id : 0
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
  bookPayment(call, bill, party, { money: price, account_id, discount: discount_price, note: marke })
  const meant = orders.length ? payable(call, party).filter(({ type, id }) => type === SETTLED_TYPE.order && orders.includes(id)) : []
  spread(call, bill, party, meant, price + discount_price, account_id)
  spreadOverpayment(call, bill, party, account_id)
  return payment
}

/** A customer pays: first the debt that stands on no document, then the oldest documents. */
export const collectFromCustomer = (call: Booker, customer_id: number, sent: SentPayment) => pay(call, customer(customer_id), sent)

/** The same towards a supplier. */
export const paySupplier = (call: Booker, suppliers_id: number, sent: SentPayment) => pay(call, supplier(suppliers_id), sent)
