/** What every reply of the service looks like: 1 success, 0 nothing more or a write done, -1 refused, -2 signed out. */
export interface ReplyEnvelope<T = unknown> {
  status: number
  msg: string
  data: T
}

/** The reply to a list: whoever cuts its pages says which one is the last. */
export interface ListReply<T = unknown> extends ReplyEnvelope<T[]> {
  last?: true
}

/** The reply to a request that changed something: what the app shows elsewhere may be out of date. */
export interface StoredReply extends ReplyEnvelope {
  stored: true
}

/** A refusal for the sake of one field: the form marks its row. */
export interface RefusedRow extends ReplyEnvelope {
  row: string
}

/** A refusal of a form that was changed after its first sending, which had been stored; and what that was answered. */
export interface AlreadyStored extends ReplyEnvelope {
  earlier: ReplyEnvelope
}

/** A refusal of what was decided or changed about a record that somebody has edited since it was read. */
export interface EditedSince extends ReplyEnvelope {
  editedSince: true
}

/** The same for an edit: the record is no longer as the form had read it. The form takes that over before it sends again. */
export interface ReadBefore extends EditedSince {
  readBefore: true
}

export const REFUSED = -1
export const SIGNED_OUT = -2

/** The rows of a list reply: anything that is not a list holds none. */
export const rowsOf = <T>(reply: ReplyEnvelope<T[] | undefined>): T[] => (Array.isArray(reply.data) ? reply.data : [])

/** Rows and records that people decide about. The decision sends the revision back. */
export interface Reviewed {
  revision: string
}

/** Refuses a decision about what was edited after the user had read it. The app then shows it anew. */
export const EDITED_SINCE = '单据已被修改，请重新查看'

/** Another service tells it by these words alone. */
export const isEditedSince = (reply: ReplyEnvelope) => 'editedSince' in reply || reply.msg === EDITED_SINCE

/** A question in place of a save: nothing is stored yet. After a yes the request comes again, with `data` among its fields. */
export interface Question extends ReplyEnvelope<object> {
  /** what the user taps to agree */
  yes: string
}

export const isQuestion = (reply: ReplyEnvelope): reply is Question => 'yes' in reply
