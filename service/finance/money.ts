// The one place where money accounts change.
import { bankText, PAY_WAYS } from '@/contract/customers'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { type MoneyEntry, MoneyLedger, type PayAccount, PayAccounts } from './tables'

/** The account that a document means: documents carry its name, its kind, or the label that a list of accounts showed. */
export function accountNamed(records: Records, name: string): PayAccount | undefined {
  if (!name) return
  const accounts = records.find(PayAccounts, { order: ['id'] })
  const labels = (each: PayAccount) => {
    const kind = PAY_WAYS.find(({ value }) => value === each.pay_type)?.name ?? ''
    return [kind, `${kind}(${each.payment_account})`, bankText(each)]
  }
  return accounts.find(({ pay_name }) => pay_name === name) ?? accounts.find((each) => labels(each).includes(name))
}

/**
 * Books an amount in fen on a money account: above 0 comes in, below 0 goes out. Money that only moves between the company's
 * accounts, or was there from the start, is its `own`.
 */
export function bookMoney(
  { records, account }: Booker,
  account_id: number,
  amount: number,
  { reason, bill_sn = '', party = 'customer' }: { reason: string; bill_sn?: string; party?: MoneyEntry['party'] },
) {
  if (!amount) return
  const place = records.get(PayAccounts, account_id) ?? refuse('资金账户不存在')
  const balance = place.balance + amount
  records.change(PayAccounts, account_id, { balance })
  records.add(MoneyLedger, { account_id, amount, balance, party, reason, bill_sn, user_name: account.user_name, add_time: clock.now() })
}
