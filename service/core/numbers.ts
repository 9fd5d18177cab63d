/*
 * Counts documents by kind and day in one stored row each, so numbering starts again at 1 every
 * day.
 */
import { clock } from './clock'
import { kind, type Records } from './store'

const Numbers = kind<{ id: number; day: string; last: number }>('document_numbers')({ columns: { day: 'text' }, indexes: [['day']] })

/** The next document number of its kind and day: "XS20261226-0018". */
export function nextNumber(records: Records, kindOfDocument: string): string {
  const day = kindOfDocument + clock.today().replaceAll('-', '')
  const used = records.first(Numbers, { day })
  const last = (used?.last ?? 0) + 1
  records.save(Numbers, used?.id ?? 0, { day, last })
  // Padding only fills up: 18 gives "0018", while 10000 keeps its five digits.
  return `${day}-${String(last).padStart(4, '0')}`
}
