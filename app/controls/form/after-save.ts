import { toast } from '@/app/platform/dialogs'
import { navigateBack, refreshBelow, useTimers } from '@/app/platform/page-stack'

export interface AfterSave {
  /** how long the message stands before the page closes */
  ms?: number
  /** the list below loads again; a path restricts that to one list */
  refresh?: boolean | string
  icon?: 'success'
}

/** What a form does once its record is stored: the message, the list below loaded again, and back. */
export function useAfterSave() {
  const { after } = useTimers()
  return (message: string, { ms = 1000, refresh = true, icon }: AfterSave = {}) => {
    toast(message, { ms, icon })
    after(ms, () => {
      if (refresh) refreshBelow(refresh === true ? undefined : refresh)
      navigateBack()
    })
  }
}
