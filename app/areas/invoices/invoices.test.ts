/*
 * Follows an invoice from issue to signature through the pages, then checks the arithmetic of the
 * details page.
 */
import { expect, test } from 'vitest'
import { find, openApp, seen, tap, toastText, type } from '@/app/testing/app'
import type { InvoiceEntry } from '@/contract/invoices'
import { dateText } from '@/contract/time'
import { paths } from './paths'

/**
 * Pages are stacked as sections, so this takes the first card of the last one, looked up afresh on
 * each call.
 */
const firstCard = () => document.querySelector<HTMLElement>('section.page:last-of-type article')!

test('an invoice is issued, signed for, and keeps that day when its signer is corrected', async () => {
  const { ask } = await openApp(paths.list)
  await tap('登记开票')
  await tap('开票', firstCard())
  await tap('立即提交')
  expect(toastText()).toBe('日期,签收人,票号,签收人信息,份数,清单份数,发票类型,税率,眉头备注,固定备注不能为空')
  for (const step of ['请选择开票时间', '确定', '专票']) await tap(step)
  // Each key completes a placeholder: 票号 is typed into the field 请输入票号.
  const typed = { 票号: 'FP9', 份数: '1', 随附清单份数: '0', 税率: '13', 签收人: '王', 签收人信息: '店长' }
  for (const [row, text] of Object.entries(typed)) await type(`请输入${row}`, text)
  for (const row of ['眉头备注', '固定备注']) await type(`选择或输入${row}`, '食品')
  await tap('立即提交')
  expect(toastText()).toBe('开票成功')

  await tap('返回')
  expect(firstCard().textContent).toContain('FP9')
  await tap('填写签收日期', firstCard())
  await tap('保存')
  expect(toastText()).toBe('请填写签收日期')
  // The date picker is confirmed as it opens, which is why today's date is expected at the end.
  for (const step of ['请选择签收日期', '确定', '保存']) await tap(step)
  await tap('修改签收人', firstCard())
  // Only the signer is retyped; the signer's information and the day must survive this second
  // save.
  await type('请输入签收人', '李')
  await tap('保存')
  const [invoice] = ask<InvoiceEntry[]>('/api/finance/invoice_list', { type: '1' }).data
  expect(invoice).toMatchObject({ signed: '李', signer_information: '店长', signed_time: expect.stringContaining(dateText()) })
})

test('the details start at the amount of the order, and an emptied price counts 0', async () => {
  const { ask, open } = await openApp()
  const [invoice] = ask<InvoiceEntry[]>('/api/finance/invoice_list', { type: '1' }).data
  await open(paths.details, { order_information_index: invoice!.order_id })
  // Separators are removed first, so a shown 1,234.50 matches a stored 1234.50.
  expect(document.querySelector('section.page:last-of-type .foot')!.textContent!.replaceAll(',', '')).toContain(invoice!.order_amount)
  // An emptied price must count as 0 and not turn the subtotal into NaN.
  await type('请输入单价', '')
  expect([find('小计').parentElement!.textContent, seen().includes('NaN')]).toEqual(['小计¥0.00', false])
})
