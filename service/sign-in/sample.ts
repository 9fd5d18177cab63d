import { BALANCE_CHANGE } from '@/contract/finance'
import { bookBalance } from '../books/platform-balance'
import type { Sample } from '../core/sample'
import { Accounts } from '../core/session'
import { openCompany } from './companies'

/** A second shop of the same owner, so that there is one to switch to. */
export function make(sample: Sample) {
  const { records, service } = sample
  const { mobile_phone } = records.first(Accounts, { user_name: 'admin' })!
  sample.daysAgo(200, 10, () => {
    openCompany(service.store, '永顺食品城东店', { user_name: 'admin城东', mobile_phone })
    bookBalance(sample.as('admin城东'), 268_000, { change_type: BALANCE_CHANGE.recharge, reason: '账户充值', pay_type: 1 })
  })
}
