import { standingOf } from '@/app/pickers/payment/standing'
import type { Side } from '@/contract/books'
import { toFen } from '@/contract/money'

/**
 * Fen that a form can use of what a customer has paid in advance, or a supplier was paid: waiting forms have taken their part, and so has this
 * one, if it is stored. Unknown to somebody who may not see it.
 */
export async function advanceOf(side: Side, id: string | number, own: number) {
  const standing = id ? await standingOf(side, id).catch(() => undefined) : undefined
  return standing && Math.min(toFen(standing.advance_price), toFen(standing.unused_advance) + own)
}
