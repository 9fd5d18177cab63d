import { kind } from '../core/store'

/** Where money lies: the till, a bank account, an account with a payment service. */
export interface PayAccount {
  id: number
  /** 1 现金, 3 微信, 4 支付宝, 5 银行转账 */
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
}
export const PayAccounts = kind<PayAccount>('pay_accounts')({
  label: '资金账户',
  columns: { pay_type: 'whole', pay_name: 'text' },
  indexes: [['pay_type'], ['pay_name']],
})

export interface MoneyEntry {
  id: number
  account_id: number
  /** fen, above 0 came in */
  amount: number
  balance: number
  /** whose money it was: the home counts collections, payments and expenses by it */
  party: 'customer' | 'supplier' | 'expense' | 'own'
  reason: string
  bill_sn: string
  user_name: string
  add_time: string
}
export const MoneyLedger = kind<MoneyEntry>('money_ledger')({
  columns: { account_id: 'whole', add_time: 'text', amount: 'whole', party: 'text' },
  indexes: [['account_id'], ['add_time'], ['party', 'add_time']],
})

export interface Agent {
  agent_id: number
  agent_name: string
  agent_phone: string
  /** identity card number */
  agent_info: string
  add_time: string
}
export const Agents = kind<Agent>('agents')({ id: 'agent_id', label: '经手人', columns: { agent_name: 'text' } })
