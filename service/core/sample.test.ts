// @vitest-environment node
import { expect, test } from 'vitest'
import '../areas'
import { BalanceLog, MoneyLedger } from '../books/tables/money'
import { CustomerLedger, SupplierLedger } from '../books/tables/debts'
import { checkBooks } from '../books/check/check-books'
import { StockMovements } from '../books/tables/stock'
import { clock } from './clock'
import { firstStart } from './sample'
import { Service } from './service'
import { Companies } from './session'
import type { Kind } from './store'

type Log = Kind<{ id: number; add_time: string; balance: number; undoes?: number }>

test.each(['2027-01-01 00:05', '2028-02-29 00:00', '2027-03-31 23:59'])('made on %s, the sample has books that read in time', (time) =>
  clock.at(Date.parse(`${time}+08:00`), () => {
    const service = new Service()
    firstStart(service, 'password')
    checkBooks(service)
    for (const { supplier_id } of service.store.company(0).find(Companies)) {
      const entriesOf = (log: Log) => service.store.company(supplier_id).find(log, { order: ['id'] })
      for (const entries of [StockMovements, MoneyLedger, BalanceLog, CustomerLedger, SupplierLedger].map(entriesOf)) {
        const times = [...entries.map(({ add_time }) => add_time), clock.now()]
        expect(times).toEqual([...times].sort())
        expect(entries.filter(({ id, undoes = 0 }) => undoes >= id)).toEqual([])
      }
      // Nothing is sold or spent before it is there.
      expect([StockMovements, MoneyLedger, BalanceLog].flatMap(entriesOf).filter(({ balance }) => balance < 0)).toEqual([])
    }
    service.close()
  }),
)
