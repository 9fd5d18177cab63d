/*
 * Opens report pages in the app and checks what they show and, for sorting and filters, which
 * requests they send. Pages are entered by a path with a query or through `navigateTo`, and the
 * recorded requests are narrowed down by the end of their path.
 */
import { expect, test } from 'vitest'
import { paths as salesOrdersPaths } from '@/app/areas/sales-orders/paths'
import { navigateBack, navigateTo } from '@/app/platform/page-stack'
import { openApp, path, seen, settle, tap, toastText } from '@/app/testing/app'
import { dateText, yearAgoText } from '@/contract/time'
import { paths } from './paths'

const shaded = () => [...document.querySelectorAll('th.shaded')].map((each) => each.textContent)

test('the year report marks a column of this year alone', async () => {
  await openApp(`${paths.year}?month_purchase_isShow=false`)
  expect(seen()).toContain(dateText().slice(0, 7))
  await tap('去年')
  expect(seen()).toContain(`${yearAgoText().slice(0, 4)}-12`)
  // `marks` of the year table is [1, 2], and `month_purchase_isShow` stands for the second, so the
  // column at index 2 is shaded. The key counts even with the value "false".
  expect(shaded()).toEqual(['月采购额'])
})

test("the old home's receivable stands under this year's table, and each month keeps its own", async () => {
  await openApp(`${paths.receipts}?customer_arrears_money=7654321.09`)
  // The sum handed over in the query must not turn up as the figure of a month.
  expect(document.querySelector('tbody')!.textContent).not.toContain('7,654,321.09')
  expect(seen()).toContain('总应收¥7,654,321.09')
})

test('the online ranking sorts upwards, downwards and not at all', async () => {
  const { requests } = await openApp(paths.onlineRanking)
  for (const name of ['数量', '数量', '数量', '数量', '金额']) await tap(name)
  const sorts = requests.filter(({ path }) => path.endsWith('online_goods_sale')).map(({ body }) => `${body.field} ${body.order}`)
  // The first request comes from opening the page, unsorted. Taps on one column go round in
  // threes, so the fourth sorts upwards again, and another column starts upwards too.
  expect(sorts).toEqual([' ', 'total_num asc', 'total_num desc', ' ', 'total_num asc', 'money asc'])
})

test('a second tap takes the kind of the buyers’ ranking back', async () => {
  const { requests } = await openApp(paths.members)
  await tap('购买排行')
  for (const name of ['订单数', '金额']) await tap(name, document.querySelector('.filters')!)
  // 订单数 is type 1 and already chosen, so tapping it sends an empty type; 金额 then sends 2.
  expect(requests.filter(({ path }) => path.endsWith('user_ranking')).map(({ body }) => body.type)).toEqual(['1', '1', '', '2'])
})

test('receivables wait for a customer, and a document of the flow opens', async () => {
  const { requests } = await openApp(paths.receivables)
  expect(seen()).toContain('(请先选择客户)')
  expect(requests.some(({ path }) => path.endsWith('receive_report'))).toBe(false)
  await navigateTo(paths.flow)
  await settle()
  await tap('销售单')
  expect(path()).toBe(salesOrdersPaths.details)
})

test('a period begins and ends with its days, whatever the hour', async () => {
  await openApp(paths.sales)
  for (const step of ['请选择开始时间', '确定', '请选择结束时间', '确定']) await tap(step)
  // Both pickers are confirmed untouched, so the times come from the form and not from the hour of
  // the test.
  expect(seen()).toMatch(/ 00:00:00.* 23:59:59/)
})

test('an export is kept and listed, and a failed one says so', async () => {
  await openApp(paths.sales)
  await tap('预览')
  expect(toastText()).toBe('请选择客户')
  // The failure comes first, so the later success also shows that it does not block the next
  // export.
  for (const [customer_id, told] of [
    [999_999, '下载失败'],
    [1, '保存成功'],
  ] as const) {
    await navigateTo(paths.salesPreview, { customer_id, start_time: yearAgoText(), end_time: dateText() })
    await settle()
    await tap('下载')
    // The export finishes in its own time, hence the polling with a long limit instead of a fixed
    // wait.
    await expect.poll(toastText, { timeout: 20_000 }).toBe(told)
    // Back to the sales report, where the next round starts and 查看 is tapped at the end.
    navigateBack()
    await settle()
  }
  await tap('查看')
  expect(seen()).toContain('销售报告')
  expect(path()).toBe(paths.keptFile)
})
