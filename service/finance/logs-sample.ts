// Samples are made area by area, each going back in time on its own, so the logs of the books come out with their dates mixed.
// This deals their entries out again as if each had been booked at the time that it bears. No sum changes.
import { addNumbers } from '@/contract/money'
import { CustomerLedger, SupplierLedger } from '../books/tables/debts'
import { BalanceLog, MoneyLedger } from '../books/tables/money'
import { StockMovements } from '../books/tables/stock'
import type { Sample } from '../core/sample'
import { Companies } from '../core/session'
import type { Kind, Records } from '../core/store'

interface Entry {
  id: number
  add_time: string
  balance: number
  undoes?: number
  of?: number[]
}

/**
 * `change` says whose balance an entry changes, and by how much. Nothing keeps the id of an entry but `undoes` and `of`, and the last one of a
 * stock row, which the warehouses name anew after this.
 */
function putInOrder<T extends Entry>(records: Records, log: Kind<T>, change: (entry: T) => [whose: number, by: number]) {
  const booked = records.find(log, { order: ['id'] })
  const inTime = [...booked].sort((one, other) => one.add_time.localeCompare(other.add_time))
  const newIds = new Map(inTime.map(({ id }, at) => [id, booked[at]!.id]))
  const balances = new Map<number, number>()
  for (const entry of inTime) {
    const [whose, by] = change(entry)
    const balance = addNumbers(balances.get(whose), by)
    balances.set(whose, balance)
    const undoes = entry.undoes && newIds.get(entry.undoes)
    records.change(log, newIds.get(entry.id)!, { ...entry, balance, undoes, of: entry.of?.map((id) => newIds.get(id)!) })
  }
}

export function finish(sample: Sample) {
  for (const { supplier_id } of sample.records.shared.find(Companies)) {
    const records = sample.records.of(supplier_id)
    putInOrder(records, StockMovements, ({ stock_id, quantity }) => [stock_id, quantity])
    putInOrder(records, MoneyLedger, ({ account_id, amount }) => [account_id, amount])
    for (const ledger of [CustomerLedger, SupplierLedger]) putInOrder(records, ledger, ({ party_id, amount }) => [party_id, amount])
    putInOrder(records, BalanceLog, ({ amount }) => [0, amount])
  }
}
