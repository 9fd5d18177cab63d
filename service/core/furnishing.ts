// What every company has from its first day on, so that its first order can be written, shipped and collected. An area says
// so in a file `furnishing.ts`, which exports a `Furnishing` by default. It runs at every start: it adds only what is lacking.
import { collected } from './collected'
import { type Account, Accounts, Companies, type Company } from './session'
import type { Kind, Records, Store, Where } from './store'

interface Opening {
  records: Records
  company: Company
  founder: Account
  /** Adds the rows unless the company has such records; `where` says which ones count. */
  give<T extends object, Id extends string, C extends string>(
    kind: Kind<T, Id, C>,
    rows: NoInfer<Omit<T, Id>>[],
    where?: NoInfer<Where<Kind<T, Id, C>>>,
  ): void
}
export type Furnishing = (opening: Opening) => void

export function furnish(store: Store, company: Company, furnishings = collected<Furnishing>('furnishing.ts')) {
  const records = store.company(company.supplier_id)
  const founder = records.first(Accounts, {}, ['id'])!
  const give: Opening['give'] = (kind, rows, where) => {
    if (!records.first(kind, where)) for (const row of rows) records.add(kind, row)
  }
  for (const furnishing of furnishings) furnishing({ records, company, founder, give })
}

/** Companies that were opened before something was added get it at the next start. */
export const furnishCompanies = (store: Store) =>
  store.transaction(() => {
    for (const company of store.company(0).find(Companies)) furnish(store, company)
  })
