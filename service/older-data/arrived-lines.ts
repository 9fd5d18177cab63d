import type { Records } from '../core/store'
import { readOnce } from '../core/read-once'
import { named } from '../direct-purchasing/covering'
import { DirectParts } from '../direct-purchasing/tables'
import { linesOf } from '../purchasing/lines'

/** What the buyer calls otherwise was noted by the seller's name. It is known by its line now, so that it comes for no second order. */
export function nameArrivedLines(records: Records) {
  const { shared, company } = records
  const parts = shared.find(DirectParts, { where: { party: company!, road: 'arrival' }, order: ['id'] })
  const noted = new Set(parts.map(({ document_id, goods }) => `${document_id} ${goods}`))
  const arrived = readOnce((purchase_id: number) => {
    const lines = linesOf(records, purchase_id).map((line) => ({ id: line.id, goods: named(line.goods_name, line) }))
    return { names: lines.map(({ goods }) => goods), others: lines.filter(({ goods }) => !noted.has(`${purchase_id} ${goods}`)) }
  })
  for (const { id, document_id, goods } of parts) {
    const { names, others } = arrived(document_id)
    const line = !names.includes(goods) && others.shift()
    if (line) shared.change(DirectParts, id, { goods: `#${line.id}` })
  }
}
