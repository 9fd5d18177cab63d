// What the logs of all books share: each entry names its document, and none is ever changed. An undo adds the opposite.
import type { BillKind } from '@/contract/books'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import type { Kind, Records } from '../core/store'

/** The document that books. Its kind and id find its entries again. */
export interface Bill {
  kind: BillKind
  id: number
  /** its number, and the other party as the logs shall show it */
  sn: string
  party_name?: string
}

export interface LogEntry {
  id: number
  bill_kind: BillKind
  bill_id: number
  bill_sn: string
  party_name: string
  /** the entry that this one undoes, 0 for none */
  undoes: number
  /** who booked it, and when */
  user_name: string
  add_time: string
}

export const LOG_COLUMNS = { bill_kind: 'text', bill_id: 'whole', add_time: 'text' } as const

export const stamp = ({ account }: Booker, { kind, id, sn, party_name = '' }: Bill, undoes = 0): Omit<LogEntry, 'id'> => ({
  bill_kind: kind,
  bill_id: id,
  bill_sn: sn,
  party_name,
  undoes,
  user_name: account.user_name,
  add_time: clock.now(),
})

/** The document of an entry. */
export const billOf = ({ bill_kind: kind, bill_id: id, bill_sn: sn, party_name }: LogEntry): Bill => ({ kind, id, sn, party_name })

/** What a document has booked in a log and not undone, the newest first. */
export function entriesOf<T extends LogEntry>(records: Records, log: Kind<T>, { kind, id }: Pick<Bill, 'kind' | 'id'>): T[] {
  const entries = records.find(log, { where: { bill_kind: kind, bill_id: id } })
  const undone = new Set(entries.map(({ undoes }) => undoes))
  return entries.filter((entry) => !entry.undoes && !undone.has(entry.id))
}

/** By what a document's trade and its movements find each other. */
export const lineOf = ({ line_id, goods_attr }: { line_id: number; goods_attr: number }) => `${line_id} ${goods_attr}`
