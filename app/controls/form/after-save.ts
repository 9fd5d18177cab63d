import { inject } from 'vue'
import { modal, toast } from '@/app/platform/dialogs'
import { closePage, PAGE, pages, redirectTo, topPage, useTimers } from '@/app/platform/page-stack'
import { tellStored } from '@/app/shell/request'
import { REFUSED, type ReplyEnvelope } from '@/contract/envelope'

type Outcome = Pick<ReplyEnvelope, 'status' | 'msg'>

export interface AfterSave {
  /** the statuses that mean stored; else all but -1 do */
  stored?: readonly number[]
  /** told when it is stored, in place of the reply's message */
  message?: string
  icon?: 'success'
  /** how long the message stands before the page closes; with 0 it closes at once */
  ms?: number
  /** the address of a page that takes the form's place; the form goes back to it where it lies below */
  open?: string
  /** the page stays, as settings do */
  stay?: boolean
}

export const isStored = ({ status }: Outcome, { stored }: AfterSave = {}) => (stored ? stored.includes(status) : status !== REFUSED)

/**
 * Shows the message of a save; true when the record is stored. `page` is where it was saved: once that is out of sight, or the form
 * on it is not `open` any more, the message names it, and a refusal waits until it was read.
 */
export function tellOutcome(reply: Outcome, settings: AfterSave = {}, page = topPage(), open = true): boolean {
  const { message = reply.msg, ms, icon } = settings
  const stored = isStored(reply, settings)
  const told = stored ? message : reply.msg || '没有保存，请重试'
  if (stored) tellStored(reply, page)
  if (open && page === topPage()) toast(told, stored ? { ms: ms || undefined, icon } : {})
  else if (stored) toast(`${page!.title}：${told}`, { ms: 3000 })
  else void modal({ title: '没有保存', content: `${page!.title}：${told}`, cancel: false, confirmText: '知道了' })
  return stored
}

/**
 * What a form does with the answer to its save, whose message shows. A refusal leaves the form as it is; else its page closes, and
 * no other. Tells `submit` whether the record is stored.
 */
export function useAfterSave() {
  const page = inject(PAGE, topPage())
  const { after } = useTimers()
  return (reply: Outcome, settings: AfterSave = {}): boolean => {
    const { ms = 1000, open, stay } = settings
    if (!tellOutcome(reply, { ...settings, ms }, page)) return false
    const leave = () => {
      if (open && page === topPage() && open.replace(/^\//, '') !== pages.stack.at(-2)?.path) void redirectTo(open)
      else if (!stay) closePage(page)
    }
    if (ms && !stay) after(ms, leave)
    else leave()
    return true
  }
}
