// It needs the money accounts, which finance gives a company at the same start, before this.
import type { Furnishing } from '../core/furnishing'
import { Companies } from '../core/session'
import { DATA_VERSION } from '../core/store'
import { nameArrivedLines } from './arrived-lines'
import { carryOver } from './carry-over'
import { compareCounts } from './counts'
import { renewDrivers } from './drivers'

// Each company goes through each of these once: one reads whole tables, and what an owner has changed since stays.
export default (({ records, company, founder }) => {
  const { carried_over = 0 } = company
  if (carried_over === DATA_VERSION) return
  if (carried_over < 3) carryOver({ records, account: founder })
  if (carried_over < 4) for (const step of [renewDrivers, compareCounts, nameArrivedLines]) step(records)
  records.shared.change(Companies, company.supplier_id, { carried_over: DATA_VERSION })
}) satisfies Furnishing
