import { onScopeDispose, watch } from 'vue'
import { staysBehind } from '@/app/platform/browser/other-apps'
import { dialogs, inRed, modal } from '@/app/platform/dialogs'
import { navigateBack, onBackPress } from '@/app/platform/page-stack'
import { MAYBE_STORED } from '@/app/platform/save-keys'

/** Whether a form holds what would be lost. It may have been sent, too: that is under way, or its answer got lost. */
export type Unsaved = boolean | 'underway' | 'unanswered'

/** Asks before a form is given up. Where a save that is under way ends first, the question goes by itself: it was about that. */
export async function askToLeave(isUnsaved: () => Unsaved): Promise<boolean> {
  const content = typeof isUnsaved() === 'string' ? `刚才提交的${MAYBE_STORED}。要离开吗？` : '还没有保存，要离开吗？'
  const question = { title: '提示', content, confirmText: '离开', cancelText: '继续填写' }
  const answer = inRed(() => modal(question))
  const withdraw = () => dialogs.modals.find(({ request }) => request === question)?.answer({ confirm: false, text: '' })
  const stop = watch(isUnsaved, withdraw)
  const { confirm } = await answer
  stop()
  return confirm
}

/** A form is given up unasked only once it is stored: not by the wish to go back, nor when the browser loads the app anew. */
export function useLeaveQuestion(isUnsaved: () => Unsaved) {
  onBackPress(() => {
    if (!isUnsaved()) return false
    void askToLeave(isUnsaved).then((leaves) => leaves && navigateBack())
    return true
  })

  function hold(event: BeforeUnloadEvent) {
    if (staysBehind() || !isUnsaved()) return
    event.preventDefault()
    // Until 2023 Chromium asked only for this.
    event.returnValue = true
  }
  window.addEventListener('beforeunload', hold)
  onScopeDispose(() => window.removeEventListener('beforeunload', hold))
}
