import { ref } from 'vue'

/**
 * Loads what a page shows. The note stands in its place: it is on its way, or the reason that `ask` returned, or it failed.
 *
 *   const { note, load } = useLoading(async () => {
 *     const { data } = await askService('/api/notice/car_info', { id })
 *     car.value = data
 *     return data ? '' : '没有找到这辆车'
 *   })
 *
 *   <p v-if="note" class="note" role="status" @click="load">{{ note }}</p>
 */
export function useLoading(ask: () => Promise<string | void>, failed = '加载失败，点击重试') {
  const note = ref('')
  async function load() {
    note.value = '正在加载...'
    try {
      note.value = (await ask()) || ''
    } catch {
      note.value = failed
    }
  }
  /** Asks again while what has arrived stands there. */
  const refresh = async () => void (note.value = (await ask().catch(() => note.value)) || '')
  return { note, load, refresh }
}
