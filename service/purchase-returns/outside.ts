// No page of this app asks to change a passed bill, but finance decides on such wishes.
import { CHANGE_WISH } from '@/contract/books'
import { RETURN_BILL } from '@/contract/purchase-returns'
import type { Records } from '../core/store'
import { billIn } from './road'
import { PurchaseReturnBills } from './tables'

export function askForChange(records: Records, id: number, apply_note: string) {
  billIn(records, id, RETURN_BILL.passed, '申请修改')
  records.change(PurchaseReturnBills, id, { apply_edit: CHANGE_WISH.waits, apply_note })
}
