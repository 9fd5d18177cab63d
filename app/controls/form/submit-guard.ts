import { ref } from 'vue'
import { toast } from '@/app/platform/dialogs'
import { onUnload } from '@/app/platform/page-stack'

/**
 * One save at a time. `submit` runs a save that resolves with true when it was stored: then the form stays locked until
 * the page has gone. A refusal or a failure opens it again.
 */
export function useSubmitGuard() {
  const locked = ref(false)
  onUnload(() => (locked.value = false))

  async function submit(save: () => Promise<boolean>) {
    if (locked.value) return toast('正在处理，请勿重复点击')
    locked.value = true
    let stored = false
    try {
      stored = await save()
    } finally {
      if (!stored) locked.value = false
    }
  }
  return { submit, locked, release: () => (locked.value = false) }
}
