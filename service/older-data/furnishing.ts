// It needs the money accounts, which finance gives a company at the same start, before this.
import type { Furnishing } from '../core/furnishing'
import { carryOver } from './carry-over'

export default (({ records, founder }) => carryOver({ records, account: founder })) satisfies Furnishing
