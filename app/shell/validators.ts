// What is typed, as yes or no.
import { isMobile } from '@/contract/phone'

export const validatePhone = isMobile
export const validateTelephone = (text: string) => /0\d{2,3}-\d{7,8}/.test(text)

const PROVINCE = '[京津沪渝冀豫云辽黑湘皖鲁新苏浙赣鄂桂甘晋蒙陕吉闽贵粤青藏川宁琼使领]'
const SIGN = '[A-HJ-NP-Z\\d]'
const plate = new RegExp(`^${PROVINCE}[A-Z](?:\\d{5}[A-K ]|[DF]${SIGN}\\d{4}|${SIGN}{4}(?:${SIGN}|[挂学警港澳使领]))$`)
export const validateCarLicence = (text: string) => plate.test(text)
