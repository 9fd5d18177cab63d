import type { Fact } from '@/app/controls/card/facts'
import { device } from '@/app/platform/device'
import { toast } from '@/app/platform/dialogs'
import { isPhone } from '@/contract/phone'
import { permitted } from './permission'

export async function callPhone(phoneNumber?: string) {
  if (!phoneNumber || !(await permitted('phone'))) return
  await device.call(phoneNumber).catch(() => toast('拨号失败，请重新拨打'))
}

/** What a tap on a shown value does where the value is a phone number. */
export const dialing = (value: unknown) => (isPhone(String(value)) ? () => callPhone(String(value)) : undefined)

/** The same for a value that is always a number to call, however it is written. */
export const phoneFact = (text?: string): Fact => ({ text, tap: () => callPhone(text) })
