// A decision is about the document as the reviewer saw it. The store counts the edits of the records of a `reviewed` kind, rows
// and details carry that count as their revision, and a request that sends it back is refused once there was a newer edit.
import { EDITED_SINCE } from '@/contract/envelope'
import { digestOf, type Reading } from '@/contract/reading'
import { Refusal, texts } from './fields'
import { type Kind, kinds } from './kinds'
import type { Service } from './service'
import type { Records } from './store'

/**
 * What a row or a details page carries of the record that it shows: `revision: revisionOf(SalesOrders, order)`. It names the
 * record too, so that no endpoint has to ask for it. A row made of several records joins theirs with commas.
 */
export function revisionOf<T extends object>(kind: Kind<T>, record: NoInfer<T>): string {
  if (!kind.reviewed) throw new Error(`the edits of ${kind.name} are not counted: declare the kind as reviewed`)
  const { [kind.id]: id, edits = 0 } = record as Record<string, unknown>
  return [kind.name, id, edits].join('.')
}

const refuseEdited = (): never => {
  throw new Refusal(EDITED_SINCE, { editedSince: true })
}

/** `sent` are the revisions of all records that the request is about. Records that are gone are the endpoint's to miss. */
export function refuseIfEdited(records: Records, sent: unknown) {
  const revisions = texts('单据版本')(typeof sent === 'string' ? sent.split(',') : sent, 'revision').filter(Boolean)
  for (const revision of revisions) {
    const [name = '', id] = revision.split('.')
    const kind = kinds.get(name)
    if (!kind?.reviewed) return refuseEdited()
    // Direct purchases belong to the two companies that trade.
    const record = records.get(kind, Number(id)) ?? records.shared.get(kind, Number(id))
    if (record && revisionOf(kind, record) !== revision) refuseEdited()
  }
}

/**
 * An edit is about the record as its form had read it. What the form asked for then is asked again, for the same person: this is the
 * digest of the answer as it is now, none where the record is gone or hidden.
 */
export function presentDigest(service: Service, { path, fields }: Reading, asker: { app_token?: unknown }, origin?: string) {
  const endpoint = service.endpoints.get(path)
  if (!endpoint?.needs || endpoint.deed) return
  const { status, data } = service.handle(path, { ...fields, app_token: asker.app_token }, { origin })
  return status < 0 || !data ? undefined : digestOf(data)
}
