import { type Component, markRaw, nextTick, ref, shallowRef } from 'vue'
import { toast } from '@/app/platform/dialogs'

/**
 * A sheet whose code is fetched at the first tap. It is drawn with `show` false first, so that it hears itself being opened:
 *
 *   <component :is="sheet" v-if="sheet" :show="show" @close="show = false" />
 */
export function useFetchedSheet(load: () => Promise<{ default: Component }>) {
  const sheet = shallowRef<Component>()
  const show = ref(false)

  async function open() {
    try {
      sheet.value ??= markRaw((await load()).default)
    } catch {
      return toast('没有打开，请检查网络后重试')
    }
    await nextTick()
    show.value = true
  }
  return { sheet, show, open }
}
