import { expect, test } from 'vitest'
import { find, openApp, settle, type } from '@/app/testing/app'
import { askThenSend } from './dialogs'
import { bareFigure, barePhone } from './typing'

test.each([
  ['¥1,200.00', '1200.00', '¥1,200.00'],
  [' １２．５ ', '12.5', ' １２．５ '],
  ['12,5', '12.5', '12,5'],
  ['-￥3。50元', '-3.50', '-￥3。50元'],
  ['1.2.3', '1.2.3', '1.2.3'],
  ['约12', '约12', '约12'],
  ['\u202d138 0013-8000\u202c', '\u202d138 0013-8000\u202c', '13800138000'],
  ['+86 138 0013 8000', '+8613800138000', '13800138000'],
  ['0755-8888 6666', '0755-8888 6666', '0755-88886666'],
  ['1688-1234567', '1688-1234567', '1688-1234567'],
])('"%s" is the figure %s and the number to call %s', (written, figure, phone) => {
  expect([bareFigure(written), barePhone(written)]).toEqual([figure, phone])
})

test('pasted and typed numbers reach their field as digits, codes as they are; Enter that ends the composing of characters sends nothing', async () => {
  await openApp()
  const sent: string[] = []
  void askThenSend({ input: '请输入价格', decimal: true }, async (text) => !!sent.push(text))
  await settle()
  const field = find('请输入价格') as HTMLInputElement
  const clipboardData = new DataTransfer()
  clipboardData.setData('text', '¥1,200.00 ')
  field.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  expect(field.value).toBe('1200.00')

  await type('请输入价格', '１２,5')
  field.dispatchEvent(new FocusEvent('blur'))
  for (const keyCode of [229, 13]) {
    field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', keyCode, bubbles: true }))
    await settle()
    expect(sent).toEqual(keyCode === 13 ? ['12.5'] : [])
  }

  // A search makes a phone number only of what can be no code.
  const left = (written: string, attributes: object) => {
    const field = Object.assign(document.createElement('input'), { value: written })
    for (const [name, value] of Object.entries(attributes)) field.setAttribute(name, value)
    document.body.append(field)
    field.dispatchEvent(new FocusEvent('blur'))
    return field.value
  }
  const code = '138-2026-0012'
  const number = '+86 138 2026 0012'
  expect(
    [{}, { enterkeyhint: 'search' }, { inputmode: 'tel' }, { type: 'tel', inputmode: 'text' }].map((field) => [
      left(code, field),
      left(number, field),
    ]),
  ).toEqual([
    [code, number],
    [code, '13820260012'],
    ['13820260012', '13820260012'],
    ['13820260012', '13820260012'],
  ])
})
