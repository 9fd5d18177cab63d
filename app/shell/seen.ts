// A decision is about the document as the user saw it. The service gives each document that people decide about a `revision`,
// which goes back with the decision: whatever was edited since is refused, and the page shows it anew.
import { closeDialogs } from '@/app/platform/dialogs'
import { readAgain } from '@/app/platform/page-stack'
import { savingForm } from '@/app/platform/save-keys'
import { isEditedSince, type ReplyEnvelope } from '@/contract/envelope'

let revision = ''
let taken = false

/** What a request takes along of the documents that it decides about. */
export function seenRevision() {
  taken = true
  return revision ? { revision } : undefined
}

/**
 * The requests that `decide` sends at once are about these rows or records. `controls/paged-list/row-actions` does this for
 * the rows of a list, a details page does it itself: `asSeen(order, () => askService('/api/…', { id }))`.
 */
export async function asSeen<R extends ReplyEnvelope>(documents: unknown, decide: () => Promise<R>): Promise<R> {
  const seen = [documents].flat() as ({ revision?: string } | undefined)[]
  const before = revision
  taken = false
  revision = seen.flatMap((document) => document?.revision || []).join()
  let asked: Promise<R>
  try {
    asked = decide()
    // It would decide about the document as it is by then, which nobody has seen.
    if (revision && !taken) throw new Error('a decision was not sent at once: wait for what it needs before `asSeen`')
  } finally {
    revision = before
  }
  const reply = await asked.catch((reason) => {
    // A form or question that stays is sent again as it is.
    if (!savingForm()) readAgain()
    throw reason
  })
  if (isEditedSince(reply)) {
    // A question that would stay after a refusal is about what is no longer so.
    closeDialogs()
    readAgain()
  }
  return reply
}
