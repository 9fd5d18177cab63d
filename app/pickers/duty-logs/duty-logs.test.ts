import { expect, test } from 'vitest'
import { find, openApp, settle, tap, type } from '@/app/testing/app'
import { dateText } from '@/contract/time'

test('a log that is written from the picker can be chosen at once; a second tap takes the choice back', async () => {
  await openApp('gallery?only=duty-logs/')
  const row = find('工作记录').closest<HTMLElement>('.form-row')!
  await tap('请选择工作记录')
  await tap('添加')
  await type('数量', '4')
  await tap('立即提交')
  await settle(1000)
  await tap(dateText())
  expect(row.textContent).toContain(dateText())

  await tap('工作记录', row)
  await tap(dateText(), document.querySelector('.pop-up')!)
  expect(row.textContent).toContain('请选择工作记录')
})
