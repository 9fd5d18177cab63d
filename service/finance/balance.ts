// The one place where the company's balance on the platform changes.
import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import { Companies } from '../core/session'
import { type BalanceEntry, BalanceLog } from './tables'

type Why = Pick<BalanceEntry, 'change_type' | 'reason'> & Partial<Pick<BalanceEntry, 'pay_type' | 'bill_sn'>>

/** Books an amount in fen: above 0 comes in, below 0 goes out. A member's refund is a purchase below 0. */
export function bookBalance({ records, service }: Pick<Call, 'records' | 'service'>, amount: number, why: Why) {
  if (!amount) return
  const platform = service.store.company(0)
  const company = platform.need(Companies, records.company!)
  const balance = company.balance + amount
  platform.change(Companies, company.supplier_id, { balance })
  records.add(BalanceLog, { pay_type: 0, bill_sn: '', ...why, amount, balance, add_time: clock.now() })
}
