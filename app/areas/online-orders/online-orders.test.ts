/*
 * Tests how a shop handles its online orders: shipping, refunds, returns, exchanges and reviews.
 * The tests act on the page and then ask the service whether it agrees. Those that ship, refund or
 * exchange finish with `checkBooks`, so that the books are examined after the change as well.
 */
import { expect, test } from 'vitest'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import type { AfterSaleRequest } from '@/contract/online-orders'
import { checkBooks } from '@/service/books/check/check-books'
import { AfterSales, OnlineOrders } from '@/service/online-orders/tables'
import { owner } from '@/service/testing/people'
import { paths } from './paths'

/**
 * The last article that mentions the order number, or undefined once the order has left the page.
 */
const cardOf = (order_sn: string) => [...document.querySelectorAll('article')].findLast((card) => card.textContent.includes(order_sn))!

test('a keeper finds an order, ships it, and comes back to a list that knows', async () => {
  const { ask, service } = await openApp(`${paths.list}?currentTab=3`)
  const waiting = ask('/api/supplier/order_list', { order_status: '3' }).data
  // An order with a `refund_id` has a refund to settle, so one without is taken for shipping.
  const { order_id, order_sn } = waiting.find((row) => !row.refund_id)!
  expect(document.querySelector('[role=tab][aria-selected=true]')!.textContent).toBe(`待发货 ${waiting.length}`)
  await tap('查看详情', cardOf(order_sn))
  await tap('发货')
  await tap('确认发货')
  expect(toastText()).toBe('还没选择配送方式')
  await tap('普通货运')
  await type('请输入或扫描快递单号', 'HY1')
  // The number typed for freight does not count for the courier: after the switch the field has to
  // be filled again.
  await tap('普通快递')
  await tap('确认发货')
  expect(toastText()).toBe('未填写快递单号')
  await type('请输入或扫描快递单号', 'KD1')
  await tap('确认发货')
  // Shipping moves the order from status 3 to 4, with the courier's number and not the earlier
  // `HY1`.
  expect(ask('/api/supplier/order_info', { order_id }).data).toMatchObject({ order_status: 4, invoice_no: 'KD1' })
  await tap('物流')
  expect(seen()).toMatch(/普通快递.*KD1.*商家已发货/)
  // Twice back: from the logistics to the order, and from there to the list, which must have
  // dropped it.
  await tap('返回')
  await tap('返回')
  expect([path(), seen().includes(order_sn)]).toEqual([paths.list, false])
  checkBooks(service)
})

test('a refund is agreed from the list, and the order stands among the completed', async () => {
  const { service } = await openApp(`${paths.list}?currentTab=3`)
  await tap('同意退款')
  await tap('确定')
  // There was one refund to decide, so no refusal button may be left.
  expect(seen()).not.toContain('拒绝退款')
  await tap('已完成')
  expect(seen()).toContain('已退款')
  checkBooks(service)
})

test('an order whose refund is refused leaves even a short list, and the badge still counts it', async () => {
  const { ask } = await openApp(`${paths.list}?currentTab=3`)
  const waiting = ask('/api/supplier/order_list', { order_status: '3' }).data
  const { order_sn } = waiting.find((row) => row.refund_id)!
  // Narrows the list to this single order, so that its leaving empties the list.
  await type('请输入订单号', order_sn)
  await settle(400)
  await tap('拒绝退款')
  await tap('确定')
  // The refused order leaves the page but still waits to be shipped, so the badge keeps the full
  // number.
  expect([cardOf(order_sn), seen()]).toEqual([undefined, expect.stringContaining(`待发货 ${waiting.length}`)])
})

test('whoever passes a return reads how much the member is paid back, and what only pays the debts of the customer', async () => {
  const { ask, service, open } = await openApp()
  const { records } = owner(service)
  const [paid, owing] = ask('/api/after_sale/back_list', { type: '3' }).data
  // Amounts are kept in hundredths: 100 means that the member paid ¥1.00 for this order.
  records.change(OnlineOrders, records.first(OnlineOrders, { order_sn: owing!.order_sn })!.order_id, { money_paid: 100 })
  await open(paths.refunds)
  // Opens the question, reads it and cancels, so nothing is decided and the same request can be
  // asked about again.
  const question = async ({ order_sn }: AfterSaleRequest, decision = '通过') => {
    await tap(decision, cardOf(order_sn))
    const text = modalText()
    await tap('取消')
    return text
  }
  expect(await question(paid!)).toContain('通过后马上入库 1 件，退款 ¥56.00。')
  // Of ¥79.44 in all, only the ¥1.00 that was paid goes back to the member; the other ¥78.44 is
  // set against what the customer owes.
  expect(await question(owing!)).toContain('通过后马上入库 2 件，退款 ¥1.00，¥78.44 抵客户的货款。')
  expect(await question(owing!, '拒绝')).toContain('要寄还给会员')

  // With an amount of 0 the question speaks of the goods only. The page is opened again to load
  // the change.
  records.change(AfterSales, owing!.id, { amount: 0 })
  await open(paths.refunds)
  expect(await question(owing!)).toContain('通过后马上入库 2 件。')
})

test("an exchange is passed and sent; its invoice details are its order's, and what is not touched stays", async () => {
  const { ask, open, service } = await openApp(paths.refunds)
  const { id: back_id, order_sn } = ask('/api/after_sale/back_list', { type: '2' }).data[0]!
  // Asks afresh at each call, so every check sees the state after the latest step.
  const request = () => ask('/api/after_sale/order_detail', { back_id }).data
  const invoice = { inv_type: 'vat_invoice', inv_payee: '甲公司', inv_consignee_province: '2', inv_consignee_city: '52' }
  // Stored on the order, not on the exchange; the exchange must show these details as its own.
  ask('/api/supplier/order_inv', { order_id: request().order_id, ...invoice })
  await tap('通过', cardOf(order_sn))
  expect(modalText()).toContain('会员还没有寄回商品')
  await tap('确定')

  // The query key is `order_id`, but this page expects the id of the after-sale request in it.
  await open(paths.refundDetails, { order_id: back_id })
  await tap('发票')
  await type('请输入收票人电话', '13500001111')
  await tap('保存')
  await tap('确定')
  expect(toastText()).toBe('保存发票信息成功')
  // Only the phone was typed. The type, payee, province and city have to come through the save
  // unchanged.
  expect(request()).toMatchObject({ ...invoice, inv_consignee_phone: '13500001111' })

  expect(request().status_desc).toBe('待发出换货')
  await tap('发出换货')
  await tap('门店自提')
  await tap('确认发货')
  // Collection at a shop needs a place instead of a courier's number, and is refused until one is
  // chosen.
  expect(toastText()).toBe('还没选择配送')
  await tap('请选择配送点')
  await tap('南新路门店')
  await tap('确认发货')
  expect(request()).toMatchObject({ status_desc: '已完成', shipping_name: '门店自提 · 南新路门店' })
  checkBooks(service)
})

test('each review is answered with the text of its own box', async () => {
  const { ask, open } = await openApp()
  const { order_id } = ask('/api/after_sale/comment_list').data.find((row) => row.content === '好评。')!
  await open(paths.noteReviews, { order_id })
  const [first, second] = find('回复评论').closest('main')!.querySelectorAll('article')
  // The second box is filled before the first. If the boxes shared their text, the reply below
  // would carry 给第一条.
  await type('回复内容', '给第二条', second)
  await type('回复内容', '给第一条', first)
  await tap('回复评论', second)
  const replies = ask('/api/supplier/order_reviews', { order_id }).data.map(({ reply }) => reply.map(({ content }) => content))
  // Only the second review was answered, so the first still has no reply although its box holds
  // text.
  expect(replies.slice(0, 2)).toEqual([[], ['给第二条']])
})
