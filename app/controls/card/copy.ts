import { device } from '@/app/platform/device'
import { toast } from '@/app/platform/dialogs'

/** What a tap on an address or a number does. */
export const copy = (text: string) =>
  device.copy(text).then(
    () => toast('已复制到剪贴板'),
    () => toast('复制失败'),
  )
