// One form, one booking. A save that is sent again, because its reply got lost on the way, gets that reply and stores nothing.
//
// The app gives each save a random key, by which it is known for a week, since a form may lie open over the weekend. A request
// without one is known by its content, for a minute: two that are filled in alike then count as one.
import { createHash } from 'node:crypto'
import type { ReplyEnvelope } from '@/contract/envelope'
import { clock } from './clock'
import { isFile } from './fields'
import { Password } from './passwords'
import type { Holder } from './rights'
import { kind as recordKind } from './store'

const MINUTE = 60_000
const WEEK = 7 * 24 * 60 * MINUTE

const digestOf = (content: string | Buffer) => createHash('sha256').update(content).digest('base64')

/** A stored save with its reply. Neither the key nor the content can be read from it, nor guessed, as a password might be. */
interface Save {
  id: number
  /** of the person and the key: nobody gets the reply of somebody else */
  mark: string
  /** of the key and the content */
  digest: string
  time: number
  /** what was stored, in words */
  deed: string
  reply: ReplyEnvelope
  /** the digest of the record that it changed, as it left it (`revisions.ts`) */
  left?: string
  /** which records a change was about */
  about?: string
}
const Saves = recordKind<Save>('saves')({
  columns: { mark: 'text', time: 'whole', about: 'text' },
  indexes: [['mark'], ['time'], ['about']],
})

/** The request as text. Each sending may come with another token, and hashes its passwords anew. */
function textOf(path: string, { app_token: _, ...body }: Record<string, unknown>): string {
  return JSON.stringify([path, body], function (this: Record<string, unknown>, name, value) {
    const sent = this[name]
    return isFile(sent) ? digestOf(sent.content) : sent instanceof Password ? sent.typed : value
  })
}

/** What is known of the save with this key. */
export function saveOf({ records, account: { user_id } }: Holder, key: string, path: string, body: Record<string, unknown>) {
  const mark = digestOf(`${user_id} ${key}`)
  const digest = digestOf(key + textOf(path, body))
  const known = records.first(Saves, { mark, time: { above: clock.time() - WEEK } })
  return {
    known,
    /** The form was changed before it was sent again. */
    isChanged: !!known && known.digest !== digest,
    /**
     * `about` says what a change was about, whoever made it: once that is changed again, the earlier change is no longer known.
     * Whoever switches a record off after it was switched on again means it. An edit of what a form had read stays known: sent again,
     * what it had stored would be taken for a colleague's.
     */
    remember(deed: string, reply: ReplyEnvelope, left?: string, about?: string) {
      records.removeAll(Saves, { time: { to: clock.time() - WEEK } })
      if (known) records.remove(Saves, known.id)
      if (about) records.removeAll(Saves, { about })
      records.add(Saves, { mark, digest, time: clock.time(), deed, reply, left, about: left ? undefined : about })
    },
  }
}

/** A request without a key that added or booked something, as its digest, with the reply that it got. */
interface Answered {
  id: number
  user_id: number
  digest: string
  subject: string
  time: number
  reply: ReplyEnvelope
}
const AnsweredRequests = recordKind<Answered>('answered_requests')({ columns: { user_id: 'whole' }, indexes: [['user_id']] })

/** `request` is undefined for a change that may well be made twice. `reply` is there where the request is a repeat. */
export function repeatsOf({ records, account: { user_id } }: Holder, request?: unknown) {
  const digest = request ? digestOf(JSON.stringify(request, (_, value) => (isFile(value) ? digestOf(value.content) : value))) : ''
  const answered = records.find(AnsweredRequests, { where: { user_id } })
  const fresh = ({ time }: Answered) => Math.abs(clock.time() - time) < MINUTE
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
