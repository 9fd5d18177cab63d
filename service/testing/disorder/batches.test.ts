// @vitest-environment node
// A keeper has a card for each number that stands on the boxes in each of two warehouses, and knows nothing else. Whatever comes, is
// ordered, leaves, comes back, moves and is counted by that number: the app tells of each batch what his cards say.
import { expect, test } from 'vitest'
import { addNumbers } from '@/contract/money'
import type { OrderDetail } from '@/contract/sales-orders'
import type { StoredStock } from '@/service/books/tables/stock'
import { LineReturns, SalesLines, SalesOrders } from '@/service/sales-orders/tables'
import { Counts, StockDocuments, StockLines } from '@/service/warehouses/documents/tables'
import { checkBooks } from '../../books/check/check-books'
import { openFirm } from './firm'

const SEEDS = Array.from({ length: Number(process.env.SEEDS) || 3 }, (_, at) => at + 1)
const STEPS = 300

interface Batch {
  id: number
  goods_lot_number: string
  surplus_number: number
  reviewed_number: number
}

test.each(SEEDS)('each batch holds what the cards say, whichever deliveries brought it (seed %i)', (seed) => {
  const firm = openFirm(seed)
  const { service, records, app_token, pick } = firm
  let requests = 0
  const ask = <T>(path: string, fields: object) =>
    service.handle(`/api/${path}`, { app_token, ...fields }, { key: `${++requests}` }) as { status: number; msg: string; data: T }
  function must(path: string, fields: object) {
    const { status, msg } = ask(path, fields)
    if (status < 0) throw new Error(`${path}: ${msg}`)
  }
  const shelves = firm.rows.filter(({ gid }) => gid === firm.rows[0]!.gid).slice(0, 2)
  const batchesOn = ({ wid: w_id, gid: goods_id, goods_attr }: StoredStock) =>
    ask<Batch[]>('order/search_goods_lot', { w_id, goods_id, goods_attr }).data

  const [lying, promised] = [new Map<string, number>(), new Map<string, number>()]
  const cardOf = (wid: number, number: string) => `${number} in warehouse ${wid}`
  const write = (cards: typeof lying, card: string, change: number) => cards.set(card, addNumbers(cards.get(card), change))
  const read = (cards: typeof lying, card: string) => cards.get(card) ?? 0
  const soldIn = (...states: number[]) =>
    pick(...records.find(SalesLines).filter((line) => states.includes(records.need(SalesOrders, line.order_id).order_status)))

  const steps: Record<string, (shelf: StoredStock, number: string, quantity: number) => void> = {
    comes({ wid, gid, goods_attr }, number, quantity) {
      must('warehouse/direct_add', { goods_list: [wid, gid, goods_attr, quantity, '', '', '', '个', 10, number].join('_') })
      must('warehouse/direct_audit', { id: records.first(StockLines, { kind: 'warehousing' })!.id, audit_status: '1' })
      write(lying, cardOf(wid, number), quantity)
    },
    'is ordered'(shelf, number, quantity) {
      const card = cardOf(shelf.wid, number)
      const batch = batchesOn(shelf).find((each) => each.goods_lot_number === number)
      if (!batch) return
      const goods_list = [shelf.gid, quantity, 100, shelf.goods_attr, 'x', '', shelf.id, 20, batch.id, 0].join('_')
      const { status } = ask('order/add', { customerid: firm.customers[0], goods_list, cash_type: 2, no_audit: 1 })
      expect(status >= 0, `${quantity} of ${card} are ordered`).toBe(quantity <= read(lying, card))
      if (status >= 0) write(promised, card, quantity)
    },
    'is shipped'() {
      const line = soldIn(2)
      if (!line) return
      const card = cardOf(line.wid, line.lot_number)
      const lacks = Math.max(0, addNumbers(line.quantity, -read(lying, card)))
      const { goods_info } = ask<OrderDetail>('order/order_detail', { order_id: line.order_id }).data
      expect(goods_info[0]!.lot_lacks, `lacking of ${line.quantity} of ${card}`).toBe(lacks)
      // The keeper reads it, and waits for the next delivery.
      if (lacks) return
      must('order/send_order', { id: line.order_id })
      for (const cards of [lying, promised]) write(cards, card, -line.quantity)
    },
    'comes back'() {
      const line = soldIn(3)
      const some = Math.min(pick(1, 2, 7), addNumbers(line?.quantity, -(line?.returned ?? 0)))
      if (!line || !some) return
      must('order/back_order', { back_list: [line.id, some, 20, 5, line.wid, '', ''].join('_') })
      must('order/confirm_back', { id: records.first(LineReturns)!.id, status: '1' })
      write(lying, cardOf(line.wid, line.lot_number), some)
    },
    'is counted'(shelf, number) {
      const card = cardOf(shelf.wid, number)
      const found = Math.max(0, addNumbers(read(lying, card), pick(-2, 0, 3)))
      must('warehouse/add_stock', { goods_list: [shelf.id, found, '', '', number, '', '', '', read(lying, card)].join('_') })
      must('warehouse/examine_stock', { order_sn: records.first(Counts)!.order_sn, audit_status: '1' })
      lying.set(card, found)
    },
    moves(shelf, number, quantity) {
      const to_wid = shelves.find((other) => other !== shelf)!.wid
      const [from, to] = [cardOf(shelf.wid, number), cardOf(to_wid, number)]
      const { status } = ask('warehouse/allot_add', { goods_list: [shelf.id, '', quantity, to_wid, number, ''].join('_') })
      expect(status >= 0, `${quantity} of ${from} move`).toBe(quantity <= read(lying, from))
      if (status < 0) return
      must('warehouse/allot_audit', { id: records.first(StockLines, { kind: 'transfer' })!.id })
      write(lying, from, -quantity)
      write(lying, to, quantity)
      if (pick(true, false)) return
      must('warehouse/allot_rollback', { order_sn: records.first(StockDocuments, { kind: 'transfer' })!.order_sn })
      write(lying, from, quantity)
      write(lying, to, -quantity)
    },
  }

  const story: string[] = []
  for (let step = 0; step < STEPS; step++) {
    const [name, shelf, number, quantity] = [pick(...Object.keys(steps)), pick(...shelves), pick('K9', 'M1', 'B2'), pick(1, 2.5, 7, 20, 40)]
    steps[name]!(shelf, number, quantity)
    story.push(`${quantity} of ${cardOf(shelf.wid, number)}: ${name}`)
    const told = shelves.flatMap((each) =>
      batchesOn(each).map((batch) => [cardOf(each.wid, batch.goods_lot_number), batch.surplus_number, batch.reviewed_number]),
    )
    const cards = told.map(([card]) => [card, read(lying, card as string), read(promised, card as string)])
    expect(told, story.slice(-12).join('\n')).toEqual(cards)
    expect(new Set(cards.map(([card]) => card)).size).toBe(cards.length)
  }
  checkBooks(service)
  service.close()
})
