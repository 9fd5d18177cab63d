import { standingOf } from '@/app/pickers/payment/standing'
import type { Side } from '@/contract/books'
import { toFen } from '@/contract/money'

/** Fen: what a customer has paid in advance, or a supplier was paid. Unknown to somebody who may not see it. */
export async function advanceOf(side: Side, id: string | number) {
  const standing = id ? await standingOf(side, id).catch(() => undefined) : undefined
  return standing && toFen(standing.advance_price)
}
