/*
 * Runs the finance lists in the opened app and judges them by the requests they send, the path on
 * top and the text on the page. One test refuses a search through a stub, one walks from a list to
 * its entries, and one checks the arithmetic of each listed entry.
 */
import { expect, test } from 'vitest'
import { modalText, openApp, path, seen, settle, tap } from '@/app/testing/app'
import { paths } from '../paths'

const LIST = '/api/finance/trading_list'

test('the ledger is narrowed to an account by its button, and a refused page says why', async () => {
  const { requests, stubs } = await openApp(paths.ledger)
  const accounts = () => requests.filter((each) => each.path === LIST).map(({ body }) => body.pay_account)
  await tap('筛选')
  await tap('请选择账号')
  await tap('现金')
  // Choosing an account sends nothing by itself; the one request so far is the opening one, with
  // an empty account.
  expect(accounts()).toEqual([''])
  stubs[LIST] = () => ({ status: -1, msg: '账本正忙', data: '' })
  await tap('搜索')
  expect([accounts(), seen()]).toEqual([['', '现金'], expect.stringContaining('账本正忙')])
})

test('an entry of the classic list opens its order or its payment', async () => {
  const { open } = await openApp(paths.classicLedger)
  expect(modalText()).toBe('请返回上一页再进来')
  await tap('确定')
  for (const [type, page, caption] of [
    [1, paths.ledgerOrder, '实付款'],
    [4, paths.ledgerPayment, '交易金额'],
  ] as const) {
    await open(paths.classicLedger, { type_method_change_input: type })
    // The page opened last is the last section, so the click can't land on an entry of a page
    // below.
    document.querySelector<HTMLElement>('section.page:last-of-type article')!.click()
    await settle()
    expect([path(), seen()]).toEqual([page, expect.stringContaining(caption)])
  }
})

// The lookbehind keeps 余额 from matching inside 期初余额, which would compare the opening balance with
// itself.
test.each([
  [paths.ledger, '变动前', '变动后'],
  [paths.balance, '期初余额', '(?<!期初)余额'],
])('each entry of %s leads from what was there to what is left', async (page, before, after) => {
  await openApp(page)
  const entries = [...document.querySelectorAll('section.page article')].map(({ textContent }) => textContent.replace(/[¥,]/g, ''))
  // A caption that isn't found gives NaN, and NaN is close to nothing, so the comparison below
  // fails.
  const figure = (entry: string, caption: string) => Number(new RegExp(`${caption}(-?\\d+\\.\\d\\d)`).exec(entry)?.[1])
  expect(entries.length).toBeGreaterThan(3)
  for (const entry of entries) expect(figure(entry, before) + Number(/ ([+-]\d+\.\d\d)/.exec(entry)?.[1])).toBeCloseTo(figure(entry, after))
})
