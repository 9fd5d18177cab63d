import { askService } from '@/app/shell/request'

/** A supplier's name and what is owed to it, for the head of the pages that are about one of them. */
export async function debtOf(suppliers_id: string) {
  const { status, data } = await askService('/api/suppliers/detail', { suppliers_id })
  if (status === 1) return { name: data.suppliers_name, caption: '应付款', amount: data.arrears_price }
}
