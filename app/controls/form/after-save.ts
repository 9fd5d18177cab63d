import { toast } from '@/app/platform/dialogs'
import { navigateBack, refreshBelow, useTimers } from '@/app/platform/page-stack'
import type { ReplyEnvelope } from '@/contract/envelope'

interface AfterSave {
  /** how long the message stands before the page closes */
  ms?: number
  /** the list below loads again; a path restricts that to one list */
  refresh?: boolean | string
  icon?: 'success'
}

/**
 * What a form does with the answer to its save, whose message shows. A refusal leaves the form as it is; else the list below
 * loads again, and the page closes. Tells `submit` whether the record is stored.
 */
export function useAfterSave() {
  const { after } = useTimers()
  return ({ status, msg }: Pick<ReplyEnvelope, 'status' | 'msg'>, { ms = 1000, refresh = true, icon }: AfterSave = {}): boolean => {
    const stored = status !== -1
    toast(msg, stored ? { ms, icon } : {})
    if (stored) {
      after(ms, () => {
        if (refresh) refreshBelow(refresh === true ? undefined : refresh)
        navigateBack()
      })
    }
    return stored
  }
}
