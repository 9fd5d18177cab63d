import { inject, onScopeDispose, ref } from 'vue'
import { toast } from '@/app/platform/dialogs'
import { onUnload, PAGE, pages, runStep } from '@/app/platform/page-stack'
import { isUnanswered, savedFrom } from '@/app/platform/save-keys'
import { REFUSED } from '@/contract/envelope'
import { tellOutcome } from './after-save'
import type { Unsaved } from './leave-question'

/**
 * One save at a time. `submit` runs a save that resolves with true when it was stored: then the form stays locked until
 * the page has gone. A refusal or a failure opens it again. Pictures still on their way are waited for first.
 *
 * What is sent again because no answer came is booked once, also after the form was changed. `renew` begins another form in the
 * same place. `isClosing` says that it is stored, and about to go; `unsaved` what leaving it would lose, given whether anything was
 * typed. `asRead` says of an edit how the record was read, `isOpen` whether a form that stays for the next one is in sight.
 */
export function useSubmitGuard(asRead?: () => string | undefined, isOpen = () => true) {
  const locked = ref(false)
  const isClosing = ref(false)
  const page = inject(PAGE, undefined)
  let closed = false
  onScopeDispose(() => (closed = true))
  const newForm = () => ({
    get asRead() {
      return asRead?.()
    },
    get closed() {
      return closed || !isOpen()
    },
  })
  let form = newForm()
  onUnload(() => (locked.value = false))

  async function submit(save: () => Promise<boolean>) {
    if (locked.value) return toast('正在处理，请勿重复点击')
    locked.value = true
    try {
      const held = runStep(page, 'save')
      if (held.length && (await Promise.all(held)).includes(false)) {
        // Whoever left meanwhile takes the form for saved.
        if (!pages.stack.includes(page!)) tellOutcome({ status: REFUSED, msg: '离开时图片还没有传完' }, {}, page)
        return
      }
      isClosing.value = await savedFrom(form, save)
    } finally {
      if (!isClosing.value) locked.value = false
    }
  }

  function renew() {
    form = newForm()
    locked.value = isClosing.value = false
  }

  function unsaved(isTyped: boolean): Unsaved {
    if (isClosing.value || !isUnanswered(form)) return !isClosing.value && isTyped
    return locked.value ? 'underway' : 'unanswered'
  }

  return { submit, locked, isClosing, unsaved, renew }
}
