// Who does a job all day opens its pages, and is refused nothing that these ask for by themselves.
import { expect, test, vi } from 'vitest'
import { takeOver } from '@/app/shell/store'
import { openApp } from '@/app/testing/app'
import { signInRecord } from '@/service/core/session'
import { named } from '@/service/testing/people'
import { paths as customers } from './customers/paths'
import { paths as delivery } from './delivery/paths'
import { paths as finance } from './finance/paths'
import { paths as goods } from './goods/paths'
import { paths as notices } from './notices/paths'
import { paths as online } from './online-orders/paths'
import { paths as payments } from './payments/paths'
import { paths as purchaseReturns } from './purchase-returns/paths'
import { paths as purchasing } from './purchasing/paths'
import { paths as repairs } from './repairs/paths'
import { paths as sales } from './sales-orders/paths'
import { paths as suppliers } from './suppliers/paths'
import { paths as warehouses } from './warehouses/paths'

const shipping = [sales.toShip, online.list, online.refunds, repairs.orders, delivery.shipments, delivery.sameCity]
const storing = [purchasing.list, purchaseReturns.openingList, repairs.stockIns, goods.list, warehouses.list, warehouses.intakes]
const counting = [warehouses.counts, warehouses.transfers, warehouses.pickings, warehouses.shortages]
/**
 * Shared by the warehouse keeper and the supervisor, so a page added to one of the groups is
 * tested for both.
 */
const keeping = [...shipping, ...storing, ...counting]
/**
 * Each key is the job, one space and the person's name. The whole key titles the test, and the
 * part after the space finds the person, so 仓管员 吴磊 signs in 吴磊.
 */
const PAGES = {
  '仓管员 吴磊': keeping,
  '仓库主管 孙建国': [...keeping, warehouses.countReview],
  '出纳 黄丽娟': [payments.receiptReview, payments.paymentReview, finance.pettyCash, sales.list, purchasing.list],
  '采购员 何文斌': [purchasing.list, purchaseReturns.openingList, suppliers.list, goods.list, warehouses.list, warehouses.shortages],
  '开单员 周敏': [sales.list, sales.plans, customers.list, online.list, online.refunds, repairs.orders, goods.list, notices.addFeedback],
}

test.each(Object.entries(PAGES))('%s', async (who, pages) => {
  const app = await openApp()
  // Replaces whoever `openApp` signed in, and must come before the pages are opened.
  takeOver(signInRecord(app.service.store, named(app.service, who.split(' ')[1]!).user_id))
  const refused: string[] = []
  // Bound before the spy takes its place; calling `app.service.handle` inside the spy would call
  // the spy again without end.
  const handle = app.service.handle.bind(app.service)
  vi.spyOn(app.service, 'handle').mockImplementation((path, ...sent) => {
    const reply = handle(path, ...sent)
    // Only messages that begin with 没有权限 count, so a request that fails for another reason does
    // not fail this test.
    if (reply.msg?.startsWith('没有权限')) refused.push(`${path} ${reply.msg}`)
    return reply
  })
  // Refusals are gathered over all pages, so one failure lists every path that was refused.
  for (const page of pages) await app.restart(page)
  expect(refused).toEqual([])
})
