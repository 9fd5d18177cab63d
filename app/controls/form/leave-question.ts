import { onScopeDispose, watch } from 'vue'
import { staysBehind } from '@/app/platform/browser/other-apps'
import { dialogs, inRed, modal } from '@/app/platform/dialogs'
import { navigateBack, onBackPress, topPage } from '@/app/platform/page-stack'

/** Asks before unsaved work is given up. The work may be stored while the question stands: then it goes by itself. */
export async function askToLeave(isUnsaved: () => boolean): Promise<boolean> {
  const page = topPage()
  const content = page?.unsure ? '刚才提交的可能已经保存，请先核对再重新填写。要离开吗？' : '还没有保存，要离开吗？'
  const question = { title: '提示', content, confirmText: '离开', cancelText: '继续填写' }
  const answer = inRed(() => modal(question))
  const withdraw = () => dialogs.modals.find(({ request }) => request === question)?.answer({ confirm: false, text: '' })
  const stop = watch(isUnsaved, (still) => still || withdraw())
  const { confirm } = await answer
  stop()
  // The next sheet there is another matter.
  if (confirm && page) page.unsure = false
  return confirm
}

/** A form is given up unasked only once it is stored: not by the wish to go back, nor when the browser loads the app anew. */
export function useLeaveQuestion(isUnsaved: () => boolean) {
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
