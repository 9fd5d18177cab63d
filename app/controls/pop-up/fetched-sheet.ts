import { type Component, nextTick, ref, shallowRef } from 'vue'
import { fetchPart } from '@/app/platform/late'

/**
 * A sheet whose code is fetched at the first tap. It is drawn with `show` false first, so that it hears itself being opened:
 *
 *   <component :is="sheet" v-if="sheet" :show="show" @close="show = false" />
 */
export function useFetchedSheet(load: () => Promise<{ default: Component }>) {
  const sheet = shallowRef<Component>()
  const show = ref(false)

  async function open() {
    sheet.value ??= await fetchPart(load)
    if (!sheet.value) return
    await nextTick()
    show.value = true
  }
  return { sheet, show, open }
}
