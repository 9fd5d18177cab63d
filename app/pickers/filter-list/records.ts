// People and firms that a list can be filtered by; see app/controls/filter-list.
import type { RecordFilter } from '@/app/controls/filter-list/filters'
import { standingOf } from '@/app/pickers/payment/standing'
import { pickers } from '@/app/pickers/records/pickers'
import type { Side } from '@/contract/books'
import { moneyText } from '@/contract/money'

interface Settings extends Partial<Pick<RecordFilter, 'field' | 'caption' | 'placeholder' | 'required' | 'when'>> {
  /** shows what is still owed behind the name, under this word */
  balance?: string
}

async function balanceOf(side: Side, id: string | number) {
  const standing = await standingOf(side, id)
  return standing && { arrears_price: standing.arrears_price }
}

const by =
  (picker: keyof typeof pickers, field: string, caption: string, side?: Side) =>
  ({ balance, ...settings }: Settings = {}): RecordFilter => ({
    kind: 'record',
    field,
    caption,
    ...settings,
    picker: pickers[picker],
    ...(side && balance && { more: (row) => `(${balance}${moneyText(row.arrears_price)})`, again: (id) => balanceOf(side, id) }),
  })

export const byStaff = by('staff', 'user_id', '开单员')
export const byCustomer = by('customer', 'customer_id', '客户', 'customer')
export const bySupplier = by('supplier', 'suppliers_id', '供货商', 'supplier')
