// It needs the money accounts, which finance gives a company at the same start, before this.
import type { Furnishing } from '../core/furnishing'
import { Companies } from '../core/session'
import { carryOver } from './carry-over'

/** Raise this with every change of `carryOver`: it reads whole tables, so each company goes through it once. */
const PRESENT = 3

export default (({ records, company, founder }) => {
  if (company.carried_over === PRESENT) return
  carryOver({ records, account: founder })
  records.shared.change(Companies, company.supplier_id, { carried_over: PRESENT })
}) satisfies Furnishing
