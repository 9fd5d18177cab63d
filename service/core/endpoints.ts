import type { ReplyEnvelope } from '@/contract/envelope'
import type { Fields, Values } from './fields'
import type { Needed } from './rights'
import type { Service } from './service'
import type { Account } from './session'
import type { Records } from './store'

/** Who asks, and what is theirs. */
export interface Call {
  /** the records of the caller's company */
  records: Records
  account: Account
  service: Service
  /** the address under which the caller reached the app */
  origin: string
  /** the address that the request came from */
  ip: string
}

/** What is known of somebody who is not signed in. */
export type Caller = Pick<Call, 'service' | 'ip'>

/** Who changes stock, debts or money, and in whose books. */
export type Booker = Pick<Call, 'records' | 'account'>

/** The call of an endpoint that changes something. */
export interface WritingCall extends Call {
  /**
   * Names the record in the log, by its number where it has one. Without this the log takes the id that leads the reply's
   * data, else the one that leads the fields, or that record's name where its kind is `named`. A deed given here replaces the declared one.
   */
  about(record: string | number, deed?: string): void
}

/** What the log says was done, such as "审核销售单". A function takes it from the request; "" means that nothing was changed. */
type Deed = string | (((sent: Record<string, unknown>) => string) & { addsOrEdits?: true })

/** Only `done` says `stored`. The app hears it of every change that was logged. */
export type Answer = ReplyEnvelope & { stored?: true }

/** It keeps the types of its fields and its reply, so that the app's requests are checked against them. */
export interface Endpoint<F extends Fields = Fields, R extends ReplyEnvelope = Answer> {
  fields: F
  /** answered without a sign-in; "guest" still turns away a token that is given and not valid */
  open?: boolean | 'guest'
  needs?: Needed
  deed?: Deed
  /** what a request without a key hears that comes again within a minute: the first reply, or a refusal */
  once?: 'answered' | 'refused'
  /** runs before anything else is looked at; what it counts stays counted, whatever the request is refused for */
  first?(body: Record<string, unknown>, caller: Caller): void
  answer(values: never, call: WritingCall): R
}

/** An endpoint that reads: who may ask, what it accepts, and its answer. One that answers `done` is a `writing`. */
export const endpoint = <F extends Fields, R extends ReplyEnvelope & { stored?: never }>(
  needs: Needed,
  fields: F,
  answer: (values: Values<F>, call: Call) => R,
): Endpoint<F, R> => ({ needs, fields, answer })

/** An endpoint that changes something. The whole answer and its entry in the log are one transaction. */
export const writing = <F extends Fields, R extends ReplyEnvelope>(
  needs: Needed,
  deed: Deed,
  fields: F,
  answer: (values: Values<F>, call: WritingCall) => R,
): Endpoint<F, R> => ({ needs, deed, fields, answer })

/** A `writing` that adds something: done a second time, it would be there twice. */
export const writingOnce: typeof writing = (...declared) => ({ ...writing(...declared), once: 'answered' })

/** The same for money and returns, where nobody may take a repeat for one more. */
export const bookingOnce: typeof writing = (...declared) => ({ ...writing(...declared), once: 'refused' })

/** The deed of an endpoint whose first field is the record's id, empty for a new one. */
export const addOrEdit = (thing: string) =>
  Object.assign((values: object) => `${Object.values(values)[0] ? '修改' : '新增'}${thing}`, { addsOrEdits: true as const })

/** Whether a request adds or books something. What only changes a record may be sent again with other values. */
export function adds({ once, deed, fields }: Endpoint, body: Record<string, unknown>): boolean {
  if (typeof deed === 'function' && deed.addsOrEdits) return !Number(body[Object.keys(fields)[0]!])
  return !!once
}

/** An endpoint for people who are not signed in. It has no company: `records` holds what belongs to none. */
export function openEndpoint<F extends Fields, R extends ReplyEnvelope>(
  fields: F,
  answer: (values: Values<F>, call: Omit<Call, 'account'>) => R,
  first?: Endpoint['first'],
): Endpoint<F, R> {
  return { fields, answer, open: true, first }
}

/** The same for people who may be signed in: a token counts where one is given. */
export const guestEndpoint = <F extends Fields, R extends ReplyEnvelope>(
  fields: F,
  answer: (values: Values<F>, call: Omit<Call, 'account'>) => R,
): Endpoint<F, R> => ({ fields, answer, open: 'guest' })

/** A record or value that was asked for. */
export const found = <T>(data: T, msg = '成功'): ReplyEnvelope<T> => ({ status: 1, msg, data })

/** Status 0 where one record was asked for and there is none. Readers look at the status before they take `data`. */
export const nothing = (msg: string): ReplyEnvelope<never> => ({ status: 0, msg, data: '' as never })

/** A page of rows: status 0 says that there are none (any more). */
export const rows = <T>(data: T[]): ReplyEnvelope<T[]> => ({
  status: data.length ? 1 : 0,
  msg: data.length ? '成功' : '没有更多数据',
  data,
})

/** A change that was stored; some callers count only 1 as success, some only 0. */
export const done = <T = ''>(msg: string, status: 0 | 1 = 1, data = '' as T): ReplyEnvelope<T> & { stored?: true } => ({
  status,
  msg,
  data,
  stored: true,
})

/** The condition for the days from one to another, both of them included; an empty one sets no limit, and one with its time counts to the second. */
export const days = (from: string, to: string) => ({ from, to: to && to + '9999-12-31 23:59:59'.slice(to.length) })
