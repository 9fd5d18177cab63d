// Payments outside a form: booked at once, and spread over what is open.
import { FORM_STATE } from '@/contract/finance'
import { money as shown, sumOf, yuan } from '@/contract/money'
import { clock } from '../core/clock'
import { collected } from '../core/collected'
import type { Booker } from '../core/endpoints'
import { askFirst, type Field, money, optional, refuse, required, text, type Values } from '../core/fields'
import { nextNumber } from '../core/numbers'
import type { Records } from '../core/store'
import type { Bill } from './bills'
import { bookPayment, type Payment } from './debts'
import { debtsUpTo, heldLast, payDocuments } from './loose'
import { accountFor } from './money'
import { type DocumentKey, openDocuments, orderKey, type SettledDocument } from './settlement'
import { customer, type Party, SIDES, standingOf, supplier } from './sides'
import { debtOf } from './standing'
import type { SettlementForm } from './tables/settlement'

interface SentPayment extends Partial<Values<typeof SEEN_FIELDS>> {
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

/** What it sends of the debt that it shows, `arrears_price`, and what was agreed to. A request without this is booked as it comes. */
export const SEEN_FIELDS = {
  arrears_price: optional(text('欠款')),
  waiting_price: optional(text('待审核金额')),
  surplus_price: optional(text('多出的金额')),
}

/** What is about to be settled on which documents, and the money that moves for it, in fen. */
interface AwaitedPayment extends Pick<SettlementForm, 'total_price' | 'total_pay_price'> {
  lines: DocumentKey[]
}

/** What something else than a form is about to pay: an area says so in a file `waiting-payments.ts`, which exports this by default. */
export type WaitingPayments = (records: Records, party: Party) => AwaitedPayment[]

/** Requests that wait for their money. */
const requested = (records: Records, party: Party) =>
  collected<WaitingPayments>('waiting-payments.ts').flatMap((asked) => asked(records, party))

/** Forms that wait for review. Their money has moved, and what of it their documents do not need pays other debts. */
const filed = (records: Records, { side, id }: Party): AwaitedPayment[] =>
  records
    .find(SIDES[side].Forms, { where: { party_id: id, status: FORM_STATE.waits } })
    .map(({ purpose, total_price, total_pay_price, lines }) => ({
      total_price: purpose === 'advance' ? total_price : Math.max(total_price, total_pay_price),
      total_pay_price,
      lines,
    }))

const waitingPayments = (records: Records, party: Party) => [...filed(records, party), ...requested(records, party)]

/** Fen that they are about to settle. */
const settledBy = (payments: AwaitedPayment[]) => sumOf(payments, ({ total_price }) => total_price)
export const waitingFor = (records: Records, party: Party) => settledBy(waitingPayments(records, party))

/** One of the very sum that is paid: as far as anybody can tell, it is the same money. */
const sameSum = (waiting: AwaitedPayment[], price: number) => waiting.find(({ total_pay_price }) => price > 0 && total_pay_price === price)

/** The oldest document that needs just this sum, and that no form is about to settle. */
const needing = (records: Records, party: Party, open: number) =>
  openDocuments(records, party, [], { open })
    .filter(({ form_id }) => !form_id)
    .slice(0, 1)

/**
 * A plain payment is final. So whoever pays is asked once more where the debt has changed since they read it, where it is less than they pay,
 * or where forms wait and it is not clear what is paid: a colleague may have collected it.
 */
function askAgain(
  records: Records,
  party: Party,
  { price, discount_price, ...seen }: { price: number; discount_price: number } & Partial<Values<typeof SEEN_FIELDS>>,
) {
  const { name, loose } = standingOf(records, party)
  const arrears = debtOf(records, party)
  const payments = waitingPayments(records, party)
  const waiting = settledBy(payments)
  const twin = sameSum(payments, price)
  const all = price + discount_price
  const free = arrears - waiting
  // One document, all the debt that stands on none, or all that nobody has filed.
  const isOne = all === loose || all === free || needing(records, party, all).length > 0
  const isClear = isOne && all <= free && all !== waiting && !twin
  const surplus = Math.max(0, all - Math.max(0, arrears))
  const now = { arrears_price: yuan(arrears), waiting_price: yuan(waiting), surplus_price: yuan(surplus) }
  const isKnown =
    (!waiting || isClear || seen.waiting_price === now.waiting_price) && (!surplus || seen.surplus_price === now.surplus_price)
  if (seen.arrears_price === undefined || (seen.arrears_price === now.arrears_price && isKnown)) return
  const { pay, paid, owed } = SIDES[party.side].words
  const debt = arrears < 0 ? `没有${owed}，余款是${shown(yuan(-arrears))}` : `的${owed}是${shown(now.arrears_price)}`
  const inForms = waiting
    ? `，${waiting > arrears ? '' : '其中'}${shown(now.waiting_price)}已有${pay}单${party.side === 'supplier' ? '或请款' : ''}待处理`
    : ''
  // The sum of all that waits does not show it.
  const same = waiting !== price && twin ? `，有一笔正好是${shown(yuan(price))}` : ''
  const rest = surplus ? `，多${paid}的${shown(now.surplus_price)}记为余款` : ''
  askFirst(`${name}现在${debt}${inForms}${same}。这次${pay}${shown(yuan(price))}${rest}，登记后不能撤销。仍要登记吗？`, now)
}

/**
 * Books what a party pays. It settles what it is meant for, then the debt that stands on no document, then the oldest documents, and last those
 * that a form is about to settle. The rest waits in the party's pot for the next ones, and what goes into the advance for somebody to use it.
 */
export function settleWith(call: Booker, bill: Bill, party: Party, payment: Payment, meant: SettledDocument[] = []) {
  const { money: paid, account_id, discount = 0, advance = 0 } = payment
  const all = paid + discount - advance
  const loose = Math.max(0, standingOf(call.records, party).loose)
  const gone = payDocuments(call, party, meant, all, { bill, account_id, discount })
  const left = all - loose - gone
  // The discount goes to the first documents, as far as they take it.
  payDocuments(call, party, debtsUpTo(call.records, party, left), left, { bill, account_id, discount: Math.max(0, discount - gone) })
  bookPayment(call, bill, party, payment)
}

/**
 * The documents that a plain payment is meant for: the orders that it names; else those of a request for this very sum, whose money has not
 * moved yet; else one that needs just this, and is not asked for again then; else those of a form of this sum. Whoever confirms that request
 * or passes that form is asked first.
 */
function meantBy(records: Records, party: Party, { price, discount_price = 0, orders = [] }: SentPayment): SettledDocument[] {
  const among = (lines: DocumentKey[]) =>
    heldLast(openDocuments(records, party).filter(({ type, id }) => lines.some((line) => line.type === type && line.id === id)))
  if (orders.length) return among(orders.map((id) => orderKey({ id })))
  const request = sameSum(requested(records, party), price)
  if (request) return among(request.lines)
  const one = needing(records, party, price + discount_price)
  const form = one.length ? undefined : sameSum(filed(records, party), price)
  return form ? among(form.lines) : one
}

function pay(call: Booker, party: Party, { price, discount_price = 0, pay_name = '', marke = '', orders = [], ...sent }: SentPayment) {
  const { records, account } = call
  const { Payments, payment: own, words } = SIDES[party.side]
  if (price < 0 || discount_price < 0) refuse('金额不能小于0')
  if (!price && !discount_price) refuse('请输入实付金额')
  const { name: party_name, loose } = standingOf(records, party)
  const left = discount_price && Math.max(0, loose + sumOf(openDocuments(records, party), ({ open }) => open) - price)
  if (discount_price > left) refuse(`这次${words.pay}后只欠${yuan(left)}，折扣不能超过它`)
  const account_id = price ? accountFor(records, { id: sent.account_id, name: pay_name }).id : 0
  // Last of all: nobody agrees first and is refused then.
  askAgain(records, party, { price, discount_price, ...sent })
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
  const meant = meantBy(records, party, { price, discount_price, orders })
  settleWith(call, bill, party, { money: price, account_id, discount: discount_price, note: marke }, meant)
  return payment
}

/** A customer pays, outside a form. */
export const collectFromCustomer = (call: Booker, customer_id: number, sent: SentPayment) => pay(call, customer(customer_id), sent)

/** The same towards a supplier. */
export const paySupplier = (call: Booker, suppliers_id: number, sent: SentPayment) => pay(call, supplier(suppliers_id), sent)
