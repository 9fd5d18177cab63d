// It needs the money accounts, which finance gives a company at the same start, before this.
import type { Furnishing } from '../core/furnishing'
import { Companies } from '../core/session'
import { DATA_VERSION } from '../core/store'
import { carryOver } from './carry-over'

// It reads whole tables, so each company goes through it once.
export default (({ records, company, founder }) => {
  if (company.carried_over === DATA_VERSION) return
  carryOver({ records, account: founder })
  records.shared.change(Companies, company.supplier_id, { carried_over: DATA_VERSION })
}) satisfies Furnishing
