import { askService } from '@/app/shell/request'
import { toFen } from '@/contract/money'
import type { Side } from './settlement'

async function advanceText(side: Side, id: string | number) {
  if (side === 'supplier') return (await askService('/api/suppliers/detail', { suppliers_id: id })).data?.advance_price
  return (await askService('/api/custom/get_user_info', { customer_id: id })).data?.advance_price
}

/** Fen: what a customer has paid in advance, or a supplier was paid. Endless for somebody who may not see it. */
export async function advanceOf(side: Side, id: string | number) {
  const text = id ? await advanceText(side, id).catch(() => undefined) : undefined
  return text === undefined ? Infinity : toFen(text)
}
