// The types of requests and replies, taken from the endpoints themselves: for the app, the samples and the tests.
import type { ReplyEnvelope } from '@/contract/envelope'
import type { Api } from '../api'

/** The path of an endpoint, what may be sent to it, and its reply. */
export type Path = keyof Api
export type Sent<P extends Path> = P extends Path ? { [K in WithLimit<keyof Api[P]['fields']>]?: unknown } : never
export type Data<P extends Path> = Api[P] extends { answer(...given: never[]): infer R extends ReplyEnvelope } ? R['data'] : never
export type Reply<P extends Path> = ReplyEnvelope<Data<P>>

/** The field `page` reads `limit` too. */
type WithLimit<Name> = Name extends 'page' ? Name | 'limit' : Name

/** How tests ask. They also send what no screen would, so any path and fields compile; the reply's type is then theirs to say. */
export interface Ask {
  <P extends Path>(path: P, fields?: object): Reply<P>
  <T = unknown>(path: string, fields?: object): ReplyEnvelope<T>
}
