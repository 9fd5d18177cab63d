import { confirm } from '@/app/platform/dialogs'
import { isSameName, type ReplyEnvelope } from '@/contract/envelope'

/** Sends a record that has a name. Where another one bears it, the user says first whether a second one is meant; else nothing is saved. */
export async function sendNamed<R extends ReplyEnvelope>(send: (ask_name: '1' | '') => Promise<R>): Promise<R | undefined> {
  const reply = await send('1')
  if (!isSameName(reply)) return reply
  return (await confirm(reply.msg)) ? send('') : undefined
}
