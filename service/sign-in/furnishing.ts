import type { Furnishing } from '../core/furnishing'
import { Accounts } from '../core/session'
import { Applications } from './tables'

// Founders who signed up before proofs were kept had proved their number with a code too.
export default (({ records, company, founder }) => {
  if (founder.phone_proved) return
  const signedUp = records.shared.find(Applications, { where: { contacts_phone: founder.mobile_phone } })
  const own = signedUp.find(({ supplier_id }) => supplier_id === company.supplier_id)
  if (own) records.change(Accounts, founder.user_id, { phone_proved: own.add_time })
}) satisfies Furnishing
