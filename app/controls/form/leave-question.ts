import { confirm } from '@/app/platform/dialogs'
import { navigateBack, onBackPress } from '@/app/platform/page-stack'

/** A form that holds unsaved work asks before the wish to go back drops it. */
export function useLeaveQuestion(unsaved: () => boolean, question = '还没有保存，离开后填写的内容会丢失。确定离开？') {
  onBackPress(() => {
    if (!unsaved()) return false
    void confirm(question).then((leave) => leave && navigateBack())
    return true
  })
}
