// People and firms that a list can be filtered by; see app/controls/filter-list.
import type { RecordFilter } from '@/app/controls/filter-list/filters'
import { pickers } from '@/app/pickers/records/pickers'
import { moneyText } from '@/contract/money'

interface Settings extends Partial<Pick<RecordFilter, 'field' | 'caption' | 'placeholder' | 'required' | 'when'>> {
  /** shows what is still owed behind the name, under this word */
  balance?: string
}

const by =
  (picker: keyof typeof pickers, field: string, caption: string) =>
  ({ balance, ...settings }: Settings = {}): RecordFilter => ({
    kind: 'record',
    field,
    caption,
    ...settings,
    picker: pickers[picker],
    more: balance ? (row) => `(${balance}${moneyText(row.arrears_price)})` : undefined,
  })

export const byStaff = by('staff', 'user_id', '开单员')
export const byCustomer = by('customer', 'customer_id', '客户')
export const bySupplier = by('supplier', 'suppliers_id', '供货商')
