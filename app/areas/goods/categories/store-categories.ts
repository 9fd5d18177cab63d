import { askService } from '@/app/shell/request'
import { REFUSED, rowsOf } from '@/contract/envelope'

/** A category of the company's own shop; there are two levels. */
export interface StoreCategory {
  cat_id: number
  cat_name: string
}

/** "0" asks for the first level. Refused categories are no empty ones. */
export async function subCategories(cat_id: number | '0') {
  const reply = await askService('/api/Category/get_category', { cat_id })
  if (reply.status === REFUSED) throw new Error(reply.msg)
  return rowsOf(reply)
}
