import { expect, test } from 'vitest'
import { settle } from '@/app/testing/app'
import { typeOver } from './type-over'

typeOver()

test.each(['inputmode="decimal"', 'enterkeyhint="search"'])(
  'what is typed at once after a tap takes the place of all in %s',
  async (kind) => {
    document.body.innerHTML = `<input ${kind} value="10" />`
    const field = document.querySelector('input')!
    field.focus()
    field.setSelectionRange(1, 1)
    field.click()
    for (const digit of '30') {
      field.dispatchEvent(new KeyboardEvent('keydown', { key: digit, bubbles: true }))
      field.setRangeText(digit, field.selectionStart!, field.selectionEnd!, 'end')
    }
    await settle()
    expect(field.value).toBe('30')
    expect([field.selectionStart, field.selectionEnd]).toEqual([2, 2])
  },
)
