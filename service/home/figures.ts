// The workbench home shows one record of figures, and every area that keeps documents adds its own: a file `figures.ts`
// in the area's folder exports by default a function from the call to a few named figures, for instance
//
//   export default (({ records }, { today }) => ({
//     wait_send: records.count(OnlineOrders, { order_status: ONLINE_STATE.confirmed }),
//     scan_num: records.count(Visits, { add_time: { from: today } }),
//   })) satisfies AreaFigures
//
// Amounts are whole fen, counts are numbers. A count of what waits is left out for those who may not open its list. What several areas give for one figure adds up; what nobody gives is 0. Sales,
// orders, purchases, debts, money and stock are read from their books here, in `books.ts`: no area gives those. The home asks at
// every showing: each query needs a fitting index.
import { WORKBENCH_AMOUNTS, WORKBENCH_COUNTS, type WorkbenchFigure, type WorkbenchRecord } from '@/contract/home'
import { addNumbers, yuan } from '@/contract/money'
import { clock } from '../core/clock'
import { collected } from '../core/collected'
import type { Call } from '../core/endpoints'
import { may } from '../core/rights'
import { books } from './books'

export interface Since {
  /** the first moments of today and of this month, for `{ add_time: { from: today } }` */
  today: string
  month: string
}
export type AreaFigures = (call: Call, since: Since) => Partial<Record<WorkbenchFigure, number>>

/** The amounts are left out for those who may not read reports. */
export function workbenchFigures(call: Call): WorkbenchRecord {
  const today = clock.today()
  const parts = [books, ...collected<AreaFigures>('figures.ts')].map((figures) =>
    figures(call, { today, month: `${today.slice(0, 7)}-01` }),
  )
  const total = (name: WorkbenchFigure) => addNumbers(...parts.map((part) => part[name]))
  return Object.fromEntries([
    ...(may(call, 'reports.read') ? WORKBENCH_AMOUNTS : []).map((name) => [name, yuan(total(name))]),
    ...WORKBENCH_COUNTS.map((name) => [name, total(name)]),
  ])
}
