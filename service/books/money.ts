// The one place where money accounts change.
import { BILL_KINDS } from '@/contract/books'
import { bankText, PAY_WAYS } from '@/contract/customers'
import { ACCOUNT_TYPE, bankName, type PayWay } from '@/contract/finance'
import { money, yuan } from '@/contract/money'
import { cleanText } from '@/contract/underscore-list'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { type Bill, entriesOf, stamp } from './bills'
import { type MoneyEntry, MoneyLedger, type PayAccount, PayAccounts } from './tables/money'

/** An account that was deleted stays stored, for the entries and documents that name it. */
export const accountsInUse = (records: Records): PayAccount[] =>
  records.find(PayAccounts, { order: ['pay_type', 'id'] }).filter(({ is_delete }) => !is_delete)

export const accountName = (records: Records, account_id: number) => records.get(PayAccounts, account_id)?.pay_name ?? ''

/** What a document moves at once, and on which account: "¥310.00（现金）"; empty where it is paid later. */
export const atOnceText = (records: Records, amount: number, account_id: number) =>
  account_id && amount > 0 ? `${money(yuan(amount))}（${accountName(records, account_id)}）` : ''

/** What the forms show for an account beside its name. */
function labelsOf(account: PayAccount): string[] {
  const { pay_type, payment_account, account_number } = account
  const way = PAY_WAYS.find(({ value }) => value === pay_type)?.name ?? ''
  const numbered = account_number ? [account_number, bankText(account), bankName(account)] : []
  // In a list text the name has lost its "," and "_".
  return [way, `${way}(${payment_account})`, payment_account, ...numbered, cleanText(account.pay_name)]
}

/** All that a form says of where the money goes. */
export interface AccountChoice {
  /** `wayOfCode` and `wayOfClassicCode` read it from a form's code */
  way?: PayWay
  /** the account's name, or the label that a list of accounts showed */
  name?: string
  id?: number
}

/** The account that a choice means, even one that was switched off since. */
export function findAccount(records: Records, { way, name, id }: AccountChoice, refusal = '请选择付款方式'): PayAccount {
  const all = accountsInUse(records)
  if (id) return all.find((each) => each.id === id) ?? refuse('没有找到这个账号，请重新选择')
  const ofWay = way && way !== 'transfer' ? all.filter(({ pay_type }) => pay_type === ACCOUNT_TYPE[way]) : all
  // Forms start with the way "cash" and let people choose any account beside it.
  const offered = way === 'cash' ? all : ofWay
  const named = name && (offered.find(({ pay_name }) => pay_name === name) ?? offered.find((each) => labelsOf(each).includes(name)))
  const needsName = !way || way === 'transfer' || way === 'bank'
  return named || (!needsName && ofWay[0]) || refuse(refusal)
}

/**
 * The account that a form means, or the request is refused. A way of which a company has one account needs no name. Documents
 * keep the account's id, since names change: what names the id again may still use an account that was switched off.
 */
export function accountFor(records: Records, choice: AccountChoice, refusal?: string): PayAccount {
  const account = findAccount(records, choice, refusal)
  if (!account.is_open && !choice.id) refuse(`${account.pay_name}账号已停用，请换一个`)
  return account
}

type Purpose = Pick<MoneyEntry, 'party'> & { reason?: string; /** of an expense that was paid on another day */ date?: string }

function enter(call: Booker, bill: Bill, account_id: number, amount: number, { party, reason, date }: Purpose, undoes = 0) {
  const { records } = call
  const account = records.need(PayAccounts, account_id)
  const balance = account.balance + amount
  if (balance < 0 && account.pay_type === ACCOUNT_TYPE.petty) refuse(`备用金不足，现有${yuan(account.balance)}`)
  // Money that an undo brings to a deleted account must be found there.
  records.change(PayAccounts, account_id, { balance, is_delete: 0 })
  records.add(MoneyLedger, {
    ...stamp(call, bill, undoes),
    account_id,
    amount,
    balance,
    party,
    date: party === 'expense' ? date || clock.now() : '',
    reason: reason ?? BILL_KINDS[bill.kind].name,
  })
}

/**
 * Books an amount in fen on a money account: above 0 comes in, below 0 goes out. Money of customers and suppliers changes their
 * debts too: book it with `bookPayment`.
 */
export function bookMoney(call: Booker, bill: Bill, account_id: number, amount: number, purpose: Purpose) {
  if (amount) enter(call, bill, account_id, amount, purpose)
}

export function unbookMoney(call: Booker, bill: Bill, reason: string) {
  for (const { id, account_id, amount, party, party_name, date } of entriesOf(call.records, MoneyLedger, bill))
    enter(call, { ...bill, party_name }, account_id, -amount, { party, reason, date }, id)
}
