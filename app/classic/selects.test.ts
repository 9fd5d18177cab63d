/*
 * Drives the select fields of a gallery page, opened anew for each test, by taps and typed text.
 * Each test finds its row by the caption and reads the result from what the row shows.
 */
import { beforeEach, expect, test } from 'vitest'
import { find, openApp, settle, tap, type } from '@/app/testing/app'

beforeEach(async () => {
  await openApp('gallery?only=classic/selects')
})

const line = (label: string) => find(label).closest('.form-row')!

test('a search keeps the row for all on top, and a forbidden row cannot be chosen', async () => {
  await tap('全部', line('状态'))
  const sheet = document.querySelector('.pop-up')!
  const rows = () => [...sheet.querySelectorAll<HTMLElement>('.choice')]
  // This click must choose nothing, and the same sheet has to serve the search that follows.
  rows()[3]!.click()
  await type('关键词', '店')
  expect(rows().map(({ textContent }) => textContent)).toEqual(['全部', '门店仓'])
  await tap('门店仓', sheet)
  expect(line('状态').textContent).toContain('门店仓')
})

test('what was typed to search gives way to what is chosen', async () => {
  const field = line('仓库').querySelector('input')!
  const write = async (text: string) => {
    field.focus()
    field.value = text
    field.dispatchEvent(new Event('input'))
    await settle()
  }
  await write('冷')
  expect(line('仓库').querySelector('.drop')!.textContent).toBe('冷库')
  // Leaving the field without a choice drops the typed 冷 and brings back the name chosen before.
  field.blur()
  await settle()
  expect(field.value).toBe('总仓')
  await write('冷')
  await tap('冷库', line('仓库'))
  expect(field.value).toBe('冷库')
})
