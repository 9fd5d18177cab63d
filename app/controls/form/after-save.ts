import { toast } from '@/app/platform/dialogs'
import { navigateBack, pages, redirectTo, useTimers } from '@/app/platform/page-stack'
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

/** Shows the message of a save; true when the record is stored. */
export function tellOutcome(reply: Outcome, settings: AfterSave = {}): boolean {
  const { message = reply.msg, ms, icon } = settings
  const stored = isStored(reply, settings)
  if (stored) {
    tellStored(reply)
    toast(message, { ms: ms || undefined, icon })
  } else toast(reply.msg || '没有保存，请重试')
  return stored
}

/**
 * What a form does with the answer to its save, whose message shows. A refusal leaves the form as it is; else the page closes.
 * Tells `submit` whether the record is stored.
 */
export function useAfterSave() {
  const { after } = useTimers()
  return (reply: Outcome, settings: AfterSave = {}): boolean => {
    const { ms = 1000, open, stay } = settings
    if (!tellOutcome(reply, { ...settings, ms })) return false
    const leave = () => {
      if (open && open.replace(/^\//, '') !== pages.stack.at(-2)?.path) void redirectTo(open)
      else if (!stay) navigateBack()
    }
    if (ms && !stay) after(ms, leave)
    else leave()
    return true
  }
}
