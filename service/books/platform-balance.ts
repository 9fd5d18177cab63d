// The one place where the company's balance on the platform changes.
import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import { Companies, companyOf } from '../core/session'
import { type BalanceEntry, BalanceLog } from './tables/money'

type Why = Pick<BalanceEntry, 'change_type' | 'reason'> & Partial<Pick<BalanceEntry, 'pay_type' | 'bill_sn'>>

/** Books an amount in fen: above 0 comes in, below 0 goes out. A member's refund is a purchase below 0. */
export function bookBalance({ records }: Pick<Call, 'records'>, amount: number, why: Why) {
  if (!amount) return
  const company = companyOf(records)
  const balance = company.balance + amount
  records.shared.change(Companies, company.supplier_id, { balance })
  records.add(BalanceLog, { pay_type: 0, bill_sn: '', ...why, amount, balance, add_time: clock.now() })
}
