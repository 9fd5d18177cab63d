/*
 * Checks the form rules and the yes-or-no text tests from two tables. A row of the first names a
 * rule, values that pass, values that are refused and the message for these; a row of the second
 * holds the function itself. Rules go through `answers`, which turns their callback into a plain
 * return value.
 */
import { expect, test, vi } from 'vitest'
import { validateCarLicence, validatePhone, validateTelephone } from '@/app/shell/validators'
import * as validators from './validators'

/**
 * Fake timers let a delayed rule, the slowest of which waits 1000 ms, answer at once. Undefined
 * means that the value passed, and a rule that answers twice or not at all fails here. The empty
 * rule object leaves `checkMaxVal` without a `max`, so that it has no upper limit.
 */
const answers = (name: string, value: unknown) => {
  vi.useFakeTimers()
  const callback = vi.fn()
  ;(validators as never as Record<string, validators.Rule>)[name]!({}, value, callback)
  vi.runAllTimers()
  vi.useRealTimers()
  expect(callback).toHaveBeenCalledOnce()
  return callback.mock.calls[0]![0]?.message as string | undefined
}

// `isOneToNinetyNine` has two rows because its message depends on the value: 100 and '05' are
// numbers other than zero and are told the range, while 'x' and 0 get the shorter text.
test.each<[string, unknown[], unknown[], string]>([
  ['checkMax20000', ['', 1, '20000', 1.5], [0, 20001, 'x'], '请输入[1,20000]之间的数字'],
  ['checkMaxVal', [0, '3.5'], [-1, 'x'], '请输入[0,最大值]之间的数字'],
  ['isBtnOneToHundred', [1, '100'], [50.5, 0, 101], '请输入整数，值为[1,100]'],
  ['isBtnOneToTen', [7, '7', '10'], ['07', '1.0', 11, ''], '请输入正整数，值为[1,10]'],
  ['isBtnZeroToHundred', [0.5, 100], [0, 100.5], '请输入[1,100]之间的数字'],
  ['isCheckPort', ['', 0, '65535'], ['080', 65536], '请输入在[0-65535]之间的端口值'],
  ['isPort', ['0', 65535], [65536, '-1'], '请输入在[0-65535]之间的端口值'],
  ['isDecimal', [0, 1, '0.5'], [1.5, 'x'], '请输入[0,1]之间的数字'],
  ['isInteger', ['007', 5], ['000', '1.5'], '请输入正整数'],
  ['isIntegerNotMust', ['', 5], ['-5'], '请输入正整数'],
  ['isOneToNinetyNine', ['1', 99], [100, '05'], '请输入正整数，值为【1,99】'],
  ['isOneToNinetyNine', [], ['x', 0], '请输入正整数'],
  ['isPassword', ['', 'a_1'], ['a-1'], '仅由英文字母，数字以及下划线组成'],
  ['validateContacts', ['陈Xiao'], ['陈 1'], '不可输入特殊字符'],
  ['validateEMail', ['', 'a.b-c_@d1.com'], ['a@b.co.cn', 'a..b@c.com', 'a@b.COM', `${'a'.repeat(50_000)}!`], '请输入正确的邮箱'],
  ['validateIP', ['192.168.01.1'], ['256.1.1.1', '1.1.1', '1.1.1.001'], '请输入正确的IP地址'],
  ['validateIdNo', ['1'.repeat(17) + 'x', '1'.repeat(15)], ['1'.repeat(16)], '请输入正确的身份证号码'],
  [
    'validatePsdReg',
    ['abc123', 'abc!!!'],
    ['abcdef', '123456', 'abc 123', `a${'1'.repeat(20)}`],
    '请输入6-20位英文字母、数字或者符号（除空格），且字母、数字和标点符号至少包含两种',
  ],
])('%s', (name, good, bad, message) => {
  // The value is compared along with its answer so that a failure shows which one it was.
  for (const value of good) expect([value, answers(name, value)]).toEqual([value, undefined])
  for (const value of bad) expect([value, answers(name, value)]).toEqual([value, message])
})

test.each<[(text: string) => boolean, string[], string[]]>([
  [validators.isBase64, ['YWJj'], ['', 'YW Jj', '中']],
  [validatePhone, ['13800138000'], ['12800138000', '1380013800']],
  [validateTelephone, ['电话 0755-1234567'], ['755-1234567']],
  [validateCarLicence, ['粤B12345', '粤BD12345', '粤B1234警', '粤B12345K'], ['粤BI2345', 'B12345', '粤b12345']],
  [
    validators.validateURL,
    ['http://a.com', 'https://u:p@a-b.cn:80/x/?q=1', 'ftp://10.0.0.1/'],
    ['a.com', 'http://0.1.1.1', 'http://a.comx', 'http://a.com//', `http://${'a.'.repeat(20_000)}!`],
  ],
])('%o', (passes, good, bad) => {
  expect(good.filter((text) => !passes(text))).toEqual([])
  expect(bad.filter(passes)).toEqual([])
})
