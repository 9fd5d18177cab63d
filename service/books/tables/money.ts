// Where money lies, and every change of it.
import type { Side } from '@/contract/books'
import type { BalanceChange } from '@/contract/finance'
import { kind } from '../../core/store'
import { LOG_COLUMNS, type LogEntry } from '../bills'

/** Where money lies: the till, a bank account, an account with a payment service. */
export interface PayAccount {
  id: number
  /** a code of `ACCOUNT_TYPE` */
  pay_type: number
  /** what documents call it; no two accounts share a name */
  pay_name: string
  /** the holder: `payment_name` with a payment service, `account` at a bank */
  payment_name: string
  account: string
  payment_account: string
  account_number: string
  /** bank and branch */
  bname: string
  bname2: string
  /** 1 usable */
  is_open: number
  /** address of the payment code's picture */
  pay_config: string
  /** fen */
  balance: number
  /** 1 once it was deleted; the ledger still names it */
  is_delete?: 0 | 1
}
export const PayAccounts = kind<PayAccount>('pay_accounts')({
  label: '账号',
  named: 'pay_name',
  columns: { pay_type: 'whole', pay_name: 'text' },
  indexes: [['pay_type'], ['pay_name']],
})

export interface MoneyEntry extends LogEntry {
  account_id: number
  /** fen, above 0 came in; and what lay there afterwards */
  amount: number
  balance: number
  /** whose money it was: collections, payments and expenses are counted by it. Openings, petty cash and loans are `own` */
  party: Side | 'expense' | 'own'
  /** the day on which an expense counts; all other money counts when it is booked */
  date: string
  reason: string
}
export const MoneyLedger = kind<MoneyEntry>('money_ledger')({
  label: '交易记录',
  columns: { ...LOG_COLUMNS, account_id: 'whole', amount: 'whole', party: 'text', date: 'text' },
  indexes: [
    ['account_id'],
    ['account_id', 'add_time'],
    ['add_time'],
    ['party', 'add_time', 'amount'],
    ['party', 'date', 'amount'],
    ['bill_kind', 'bill_id'],
  ],
})

/** A change of the company's balance on the platform. */
export interface BalanceEntry {
  id: number
  /** fen, above 0 came in; and the balance afterwards */
  amount: number
  balance: number
  change_type: BalanceChange
  /** 1 WeChat, 2 Alipay, 0 neither */
  pay_type: number
  reason: string
  bill_sn: string
  add_time: string
}
export const BalanceLog = kind<BalanceEntry>('balance_log')({
  columns: { change_type: 'whole', add_time: 'text', amount: 'whole' },
  indexes: [['change_type', 'add_time', 'amount']],
})
