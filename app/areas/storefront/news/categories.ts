import { shallowRef } from 'vue'
import type { Choice } from '@/app/controls/form/choices'
import { onLoad, onRefresh } from '@/app/platform/page-stack'
import { askService } from '@/app/shell/request'
import { rowsOf } from '@/contract/envelope'

/** The categories of articles as choices. One that is added on top of the form is among them at once. */
export function useCategories() {
  const choices = shallowRef<Choice<string>[]>([])
  async function load() {
    const reply = await askService('/api/shop/cate_list', {}).catch(() => undefined)
    if (reply) choices.value = rowsOf(reply).map(({ cate_id, cate_name, depth }) => ({ value: String(cate_id), name: cate_name, depth }))
  }
  onLoad(load)
  onRefresh(load)
  return choices
}
