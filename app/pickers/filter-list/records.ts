// People and firms that a list can be filtered by; see app/controls/filter-list.
import type { RecordFilter } from '@/app/controls/filter-list/filters'
import { dotted } from '@/app/controls/card/facts'
import { aheadText, standingOf } from '@/app/pickers/payment/standing'
import { pickers } from '@/app/pickers/records/pickers'
import type { Side } from '@/contract/books'
import { moneyText, standingText, toFen } from '@/contract/money'

interface Settings extends Partial<Pick<RecordFilter, 'field' | 'caption' | 'placeholder' | 'required' | 'when'>> {
  /** shows what is still owed behind the name, under this word */
  balance?: string
}

async function balanceOf(side: Side, id: string | number) {
  const standing = await standingOf(side, id)
  return standing && { arrears_price: standing.arrears_price, advance_price: standing.advance_price }
}

/** "(应收结余460.00 · 预收 ¥30.00)"; who has paid too much owes nothing, and has that. */
function balanceText(side: Side, balance: string, { arrears_price, advance_price }: { arrears_price?: string; advance_price?: string }) {
  const { owed, caption, amount } = standingText(arrears_price, balance)
  const standing = owed || !toFen(arrears_price) ? balance + moneyText(arrears_price) : `${caption} ${amount}`
  return `(${dotted(standing, aheadText(side, advance_price))})`
}

const by =
  (picker: keyof typeof pickers, field: string, caption: string, side?: Side) =>
  ({ balance, ...settings }: Settings = {}): RecordFilter => ({
    kind: 'record',
    field,
    caption,
    ...settings,
    picker: pickers[picker],
    ...(side && balance && { more: (row) => balanceText(side, balance, row), again: (id) => balanceOf(side, id) }),
  })

export const byStaff = by('staff', 'user_id', '开单员')
export const byCustomer = by('customer', 'customer_id', '客户', 'customer')
export const bySupplier = by('supplier', 'suppliers_id', '供货商', 'supplier')
