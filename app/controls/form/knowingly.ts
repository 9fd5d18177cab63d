import { confirm } from '@/app/platform/dialogs'
import { REFUSED, type ReplyEnvelope } from '@/contract/envelope'

/**
 * Sends a save with what the user has `seen` of things that others change. Where these stand otherwise, the service tells how, and stores
 * nothing until the user has agreed to that. Undefined where they turned back.
 */
export async function sendKnowingly<Seen extends object, R extends ReplyEnvelope>(seen: Seen, send: (seen: Seen) => Promise<R>) {
  let reply = await send(seen)
  while (reply.status === REFUSED && reply.data) {
    if (!(await confirm(reply.msg))) return
    reply = await send(reply.data as Seen)
  }
  return reply
}
