import { createHash } from 'node:crypto'
import { isDeepStrictEqual } from 'node:util'
import type { ReplyEnvelope } from '@/contract/envelope'
import { clock } from './clock'
import { isFile } from './fields'
import type { Holder } from './rights'
import { type Kind, kind as recordKind, type Records, type Where } from './store'

/** A request to a `writingOnce` endpoint, as its digest, with the reply that it got. */
interface Answered {
  id: number
  user_id: number
  digest: string
  subject: string
  time: number
  reply: ReplyEnvelope
}
const AnsweredRequests = recordKind<Answered>('answered_requests')({ columns: { user_id: 'whole' }, indexes: [['user_id']] })

const digestOf = (content: string | Buffer) => createHash('sha256').update(content).digest('base64')

/** `request` is undefined for a change that may well be made twice. `reply` is there where the request is a repeat. */
export function repeatsOf({ records, account: { user_id } }: Holder, request?: unknown) {
  const digest = request ? digestOf(JSON.stringify(request, (_, value) => (isFile(value) ? digestOf(value.content) : value))) : ''
  const answered = records.find(AnsweredRequests, { where: { user_id } })
  const fresh = ({ time }: Answered) => Math.abs(clock.time() - time) < 60_000
  return {
    reply: answered.find((each) => fresh(each) && each.digest === digest)?.reply,
    /**
     * Whoever adds, deletes and adds again, or changes a price and changes it back, means it. So earlier requests stay known
     * only across others of their kind that were about other records.
     */
    remember(subject: string, reply: ReplyEnvelope) {
      for (const each of answered) if (!digest || !fresh(each) || each.subject === subject) records.remove(AnsweredRequests, each.id)
      if (digest) records.add(AnsweredRequests, { user_id, digest, subject, time: clock.time(), reply })
    },
  }
}

interface Written {
  add_time: string
  /** where people choose `add_time` themselves */
  written_at?: string
}

/**
 * What the same request wrote within the last minute: asking again is then a tap whose answer got lost. A colleague may have
 * written another record in between.
 */
export const justWritten = <T extends Written>(records: Records, kind: Kind<T>, where: Where, request: Partial<T>): T | undefined =>
  records
    .find(kind, { where, limit: 20 })
    .filter(({ written_at, add_time }) => clock.justNow(written_at ?? add_time))
    .find((each) => Object.entries(request).every(([name, value]) => isDeepStrictEqual(each[name as keyof T], value)))
