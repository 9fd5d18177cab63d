// Checks for form fields. A rule answers its callback once: with nothing, or with an error that says what is wrong.
// A test takes a text and says yes or no.
type Answer = (error?: Error) => void
export type Rule = (rule: unknown, value: unknown, callback: Answer) => void

const isEmpty = (value: unknown) => value === undefined || value === null || value === ''
const numberOf = (value: unknown) => (isEmpty(value) || String(value).trim() === '' ? NaN : Number(value))
const between = (from: number, to: number) => (value: unknown) => numberOf(value) >= from && numberOf(value) <= to
const matches = (pattern: RegExp) => (value: unknown) => pattern.test(String(value))

interface Settings {
  /** what an empty value is told; without it an empty value passes */
  empty?: string
  /** milliseconds until the answer about a value that is not empty */
  delay?: number
}

const rule =
  (passes: (value: unknown) => boolean, message: string, { empty, delay }: Settings = {}): Rule =>
  (_rule, value, callback) => {
    if (isEmpty(value)) return empty ? callback(new Error(empty)) : callback()
    const answer = () => (passes(value) ? callback() : callback(new Error(message)))
    if (delay === undefined) answer()
    else setTimeout(answer, delay)
  }

const MUST = '输入不可以为空'
const PORT = '请输入在[0-65535]之间的端口值'
const POSITIVE = '请输入正整数'

const isPortNumber = (value: unknown) => /^(0|[1-9]\d{0,4})$/.test(String(value)) && Number(value) <= 65535
const isPositive = matches(/^\d*[1-9]\d*$/)

export const checkMax20000 = rule(between(1, 20000), '请输入[1,20000]之间的数字')

/** The greatest value comes with the rule as `max`. */
export const checkMaxVal: Rule = (given, value, callback) => {
  const { max = Infinity } = (given ?? {}) as { max?: number }
  callback(between(0, max)(value) ? undefined : new Error('请输入[0,最大值]之间的数字'))
}

export const isBtnOneToHundred = rule((value) => between(1, 100)(value) && Number.isInteger(Number(value)), '请输入整数，值为[1,100]', {
  empty: MUST,
  delay: 100,
})

const TEN = '请输入正整数，值为[1,10]'
const isOneToTen = rule(matches(/^([1-9]|10)$/), TEN, { empty: MUST, delay: 100 })
export const isBtnOneToTen: Rule = (given, value, callback) =>
  value === '' ? void setTimeout(() => callback(new Error(TEN)), 100) : isOneToTen(given, value, callback)

export const isBtnZeroToHundred = rule((value) => numberOf(value) > 0 && numberOf(value) <= 100, '请输入[1,100]之间的数字', {
  empty: MUST,
  delay: 100,
})
export const isCheckPort = rule(isPortNumber, PORT, { delay: 100 })
export const isPort = rule(isPortNumber, PORT, { empty: MUST, delay: 100 })
export const isDecimal = rule(between(0, 1), '请输入[0,1]之间的数字', { empty: MUST, delay: 100 })
export const isInteger = rule(isPositive, POSITIVE, { empty: MUST, delay: 0 })
export const isIntegerNotMust = rule(isPositive, POSITIVE, { delay: 1000 })

export const isOneToNinetyNine: Rule = (given, value, callback) =>
  rule(matches(/^[1-9]\d?$/), numberOf(value) ? '请输入正整数，值为【1,99】' : POSITIVE, { empty: MUST, delay: 0 })(given, value, callback)

export const isPassword = rule(matches(/^\w+$/), '仅由英文字母，数字以及下划线组成')
export const validateContacts = rule(matches(/^[a-zA-Z\u0391-\uffe5]+$/), '不可输入特殊字符', { empty: '请输入中文' })

// Each sign before the "@" fits in one place only, so that a long wrong address is turned away at once.
export const validateEMail = rule(matches(/^[a-zA-Z\d]+(?:[-_.][a-zA-Z\d]+)*[-_.]?@[a-zA-Z\d]+\.[a-z]+$/), '请输入正确的邮箱')

const BYTE = '(?:25[0-5]|2[0-4]\\d|1\\d\\d|\\d{1,2})'
export const validateIP = rule(matches(new RegExp(`^${BYTE}(?:\\.${BYTE}){3}$`)), '请输入正确的IP地址')
export const validateIdNo = rule(matches(/^(\d{15}|\d{17}[\dXx])$/), '请输入正确的身份证号码')

function isGoodPassword(value: unknown) {
  const text = String(value)
  const kinds = [/[a-zA-Z]/, /\d/, /[^a-zA-Z\d]/].filter((sign) => sign.test(text)).length
  return /^[^\s\u4e00-\u9fa5]{6,20}$/.test(text) && kinds >= 2
}
export const validatePsdReg = rule(isGoodPassword, '请输入6-20位英文字母、数字或者符号（除空格），且字母、数字和标点符号至少包含两种', {
  empty: '请输入密码',
})

export function isBase64(text: string): boolean {
  if (!text.trim()) return false
  try {
    return btoa(atob(text)) === text
  } catch {
    return false
  }
}

export const validatAlphabets = (text: string) => /^[a-zA-Z]+$/.test(text)
export const validateLowerCase = (text: string) => /^[a-z]+$/.test(text)
export const validateUpperCase = (text: string) => /^[A-Z]+$/.test(text)

const DOMAINS = 'com|edu|gov|int|mil|net|org|biz|arpa|info|name|pro|aero|coop|museum|[a-zA-Z]{2}'
const NUMBER = '(?:25[0-5]|2[0-4]\\d|1\\d\\d|[1-9]?\\d)'
const host = new RegExp(`^(?:(?!0\\.)${NUMBER}(?:\\.${NUMBER}){3}|(?:[a-zA-Z\\d-]+\\.)+(?:${DOMAINS}))(?::\\d+)*$`)
const user = /^[a-zA-Z\d.-]+(?::[a-zA-Z\d.&%$-]+)?$/

/** Read in pieces: as one pattern a long wrong address would keep the phone busy. */
export function validateURL(text: string): boolean {
  const [, authority = '', path = ''] = /^(?:https?|ftp):\/\/([^/]*)(.*)$/s.exec(text) ?? []
  const users = authority.split('@')
  return host.test(users.pop()!) && users.every((each) => user.test(each)) && /^(?:\/(?:[a-zA-Z\d.,?'\\+&%$#=~_-]+|$))*$/.test(path)
}
