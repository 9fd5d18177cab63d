/*
 * Sets up one grade for each name in STARS, ranked from 1, without a ratio.
 */
import { STARS } from '@/contract/customers'
import type { Furnishing } from '../core/furnishing'
import { CustomerGrades } from './tables'

export default (({ give }) => {
  const grades = STARS.map((rank_name, at) => ({ rank: at + 1, rank_name, price_rate: '' }))
  give(CustomerGrades, grades)
}) satisfies Furnishing
