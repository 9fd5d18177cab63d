/** What every reply of the service looks like: 1 success, 0 nothing more or a write done, -1 refused, -2 signed out. */
export interface ReplyEnvelope<T = unknown> {
  status: number
  msg: string
  data: T
}

/** A refusal of a form that was changed after its first sending, which had been stored; and what that was answered. */
export interface AlreadyStored extends ReplyEnvelope {
  earlier: ReplyEnvelope
}

export const REFUSED = -1
export const SIGNED_OUT = -2

/** The rows of a list reply: anything that is not a list holds none. */
export const rowsOf = <T>(reply: ReplyEnvelope<T[] | undefined>): T[] => (Array.isArray(reply.data) ? reply.data : [])
