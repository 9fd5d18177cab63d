import type { Fact } from '@/app/controls/card/facts'
import { device } from '@/app/platform/device'
import { toast } from '@/app/platform/dialogs'
import { permitted } from './permission'

export async function callPhone(phoneNumber?: string) {
  if (!phoneNumber || !(await permitted('phone'))) return
  await device.call(phoneNumber).catch(() => toast('拨号失败，请重新拨打'))
}

/** A number among the facts of a card: a tap dials it. */
export const phoneFact = (text?: string): Fact => ({ text, tap: () => callPhone(text) })
