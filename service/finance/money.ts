// The one place where money accounts change.
import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import { refuse } from '../core/fields'
import { MoneyLedger, PayAccounts } from './tables'

/** Books an amount in fen on a money account: above 0 comes in, below 0 goes out. */
export function bookMoney(
  { records, account }: Pick<Call, 'records' | 'account'>,
  account_id: number,
  amount: number,
  { reason, bill_sn = '' }: { reason: string; bill_sn?: string },
) {
  if (!amount) return
  const place = records.get(PayAccounts, account_id) ?? refuse('资金账户不存在')
  const balance = place.balance + amount
  records.change(PayAccounts, account_id, { balance })
  records.add(MoneyLedger, { account_id, amount, balance, reason, bill_sn, user_name: account.user_name, add_time: clock.now() })
}
