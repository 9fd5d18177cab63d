// Titles that this phone offers for printed documents. They outlast a sign-out and serve every account.
import { reactive } from 'vue'
import { storage } from '@/app/platform/device'

const KEY = 'order_title_list'

export const taxMgrDialogStore = reactive({ order_title_list: [] as string[] })

/** Reads the stored titles; whoever offers or manages them calls it first. */
export function initList() {
  const stored = storage.get(KEY)
  if (Array.isArray(stored)) taxMgrDialogStore.order_title_list = stored
  else keep([])
}

function keep(titles: string[]) {
  taxMgrDialogStore.order_title_list = titles
  storage.set(KEY, titles)
}

export const setTitleList = (title: string) => keep([...taxMgrDialogStore.order_title_list, title])

export const deleteTitleItem = (position: number) => keep(taxMgrDialogStore.order_title_list.filter((_, at) => at !== position))
