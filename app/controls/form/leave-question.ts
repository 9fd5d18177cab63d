import { inject, onScopeDispose } from 'vue'
import { staysBehind } from '@/app/platform/browser/other-apps'
import { inRed, modal } from '@/app/platform/dialogs'
import { navigateBack, onBackPress } from '@/app/platform/page-stack'
import { SAVING } from './submit-guard'

/**
 * A form that holds unsaved work asks before the wish to go back drops it; so does the browser before it loads the app anew. A part
 * of a form knows when that is being saved; the form itself says so by its own `locked`.
 */
export function useLeaveQuestion(isUnsaved: () => boolean) {
  const saving = inject(SAVING, undefined)
  const unsaved = () => !saving?.value && isUnsaved()
  onBackPress(() => {
    if (!unsaved()) return false
    const question = { title: '提示', content: '还没有保存，要离开吗？', confirmText: '离开', cancelText: '继续填写' }
    void inRed(() => modal(question)).then(({ confirm }) => confirm && navigateBack())
    return true
  })

  function hold(event: BeforeUnloadEvent) {
    if (staysBehind() || !unsaved()) return
    event.preventDefault()
    // Until 2023 Chromium asked only for this.
    event.returnValue = true
  }
  window.addEventListener('beforeunload', hold)
  onScopeDispose(() => window.removeEventListener('beforeunload', hold))
}
