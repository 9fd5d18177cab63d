// People and firms that a list can be filtered by; see app/controls/filter-list.
import type { RecordFilter } from '@/app/controls/filter-list/filters'
import { pickers } from '@/app/pickers/records/pickers'
import { askService } from '@/app/shell/request'
import { moneyText } from '@/contract/money'

interface Settings extends Partial<Pick<RecordFilter, 'field' | 'caption' | 'placeholder' | 'required' | 'when'>> {
  /** shows what is still owed behind the name, under this word */
  balance?: string
}

const by =
  (picker: keyof typeof pickers, field: string, caption: string, again?: RecordFilter['again']) =>
  ({ balance, ...settings }: Settings = {}): RecordFilter => ({
    kind: 'record',
    field,
    caption,
    ...settings,
    picker: pickers[picker],
    ...(balance && { more: (row) => `(${balance}${moneyText(row.arrears_price)})`, again }),
  })

export const byStaff = by('staff', 'user_id', '开单员')
export const byCustomer = by('customer', 'customer_id', '客户', async (customer_id) => {
  const { status, data } = await askService('/api/custom/get_user_info', { customer_id })
  return status === 1 ? { arrears_price: data.arrears_price } : undefined
})
export const bySupplier = by('supplier', 'suppliers_id', '供货商', async (suppliers_id) => {
  const { status, data } = await askService('/api/suppliers/detail', { suppliers_id })
  return status === 1 ? { arrears_price: data.arrears_price } : undefined
})
