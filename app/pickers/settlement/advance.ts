import { standingOf } from '@/app/pickers/payment/standing'
import type { Side } from '@/contract/books'
import { toFen } from '@/contract/money'

/**
 * Fen that a form can use of what a customer has paid in advance, or a supplier was paid: others that wait have taken their part. Unknown to
 * somebody who may not see it.
 */
export async function advanceOf(side: Side, id: string | number, form_id?: number) {
  const standing = id ? await standingOf(side, id, form_id).catch(() => undefined) : undefined
  return standing && toFen(standing.unused_advance)
}
