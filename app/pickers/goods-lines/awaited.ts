import { confirm } from '@/app/platform/dialogs'
import type { ReplyEnvelope } from '@/contract/envelope'

type Reply = ReplyEnvelope<{ order_sn: string; awaited?: string }>

/** Enters goods, unless they are the ones that another document is yet to bring in: the service then asks. */
export async function enterGoods(enter: (awaited: string) => Promise<Reply>): Promise<Reply | undefined> {
  const reply = await enter('')
  if (!reply.data?.awaited) return reply
  return (await confirm(reply.msg)) ? enter(reply.data.awaited) : undefined
}
