import { expect, test } from 'vitest'
import type { BillKind } from '@/contract/books'
import { addGoods } from '../goods/new-goods'
import { addSpecification } from '../goods/specifications'
import { balancesOf, openBooks } from './check/check-books'
import { moveStock, receiveStock, transferStock, unbookStock } from './stock'
import { GoodsLots, StockRows, Warehouses } from './tables/stock'

/** Far from the ids of the sample's documents. */
const bill = (kind: BillKind, id = 1) => ({ kind, id: 9_000_000 + id, sn: `${kind}${id}` })

/** New goods: 10 that cost 1.00 each in batch A, then 20 that cost 4.00 in batch B. */
function stocked() {
  const admin = openBooks()
  const { records } = admin
  const { goods_id: gid } = addGoods(records, { goods_name: '账本甲' })
  addSpecification(records, gid, '袋')
  const { id: stock_id, goods_attr, wid } = records.first(StockRows, { gid })!
  const receive = (id: number, quantity: number, value: number, goods_lot_number: string) =>
    receiveStock(admin, bill('warehousing', id), { wid: 0, gid, goods_attr, quantity, value, goods_lot_number })
  receive(1, 10, 1000, 'A')
  receive(2, 20, 8000, 'B')
  function held(place = wid) {
    const { goods_number, value, cost_price } = records.first(StockRows, { goods_attr, wid: place })!
    const lots = records.find(GoodsLots, { where: { goods_attr, wid: place, surplus_number: { above: 0 } }, order: ['id'] })
    return [goods_number, value, cost_price, lots.map((lot) => lot.goods_lot_number + lot.surplus_number).join(' ')]
  }
  const refused = (work: () => unknown) => expect(() => admin.service.store.transaction(work))
  return { admin, stock_id, held, refused, other: records.first(Warehouses, { ismain: 0 })!.w_id }
}

test('goods enter at their value and leave at the average, until nothing is left of either', () => {
  const { admin, stock_id, held, refused } = stocked()
  expect(held()).toEqual([30, 9000, 300, 'A10 B20'])
  for (const quantity of [0.333, 11.667]) moveStock(admin, bill('picking'), { stock_id, quantity: -quantity })
  expect(held()).toEqual([18, 5400, 300, 'B18'])
  refused(() => moveStock(admin, bill('picking'), { stock_id, quantity: -19 })).toThrow('只有18个，不够出库')
  moveStock(admin, bill('picking'), { stock_id, quantity: -18 })
  expect(held()).toEqual([0, 0, 300, ''])
})

test('an undo restores batches and value, once, and not after the goods have left', () => {
  const { admin, stock_id, held, refused } = stocked()
  moveStock(admin, bill('picking'), { stock_id, quantity: -12 })
  refused(() => unbookStock(admin, bill('warehousing', 1))).toThrow('批号A只剩')
  for (const _ of [1, 2]) unbookStock(admin, bill('picking'))
  expect(held()).toEqual([30, 9000, 300, 'A10 B20'])
  unbookStock(admin, bill('warehousing', 2))
  expect(held()).toEqual([10, 1000, 100, 'A10'])
})

test('a transfer keeps value and batch numbers, also on its way back', () => {
  const { admin, stock_id, held, refused, other } = stocked()
  const before = balancesOf(admin.records)
  const there = transferStock(admin, bill('transfer'), { stock_id, to_wid: other, quantity: 12 })
  expect([held(), held(other)]).toEqual([
    [18, 5400, 300, 'B18'],
    [12, 3600, 300, 'A10 B2'],
  ])
  refused(() => transferStock(admin, bill('transfer', 2), { stock_id: there.stock_id, to_wid: other, quantity: 1 })).toThrow(
    '不能与转出仓库相同',
  )
  // Dearer goods pass through the target meanwhile, and leave some of their value there.
  const { lot_id } = receiveStock(admin, bill('warehousing', 3), {
    wid: other,
    gid: there.gid,
    goods_attr: there.goods_attr,
    quantity: 4,
    value: 4400,
  })
  moveStock(admin, bill('picking'), { stock_id: there.stock_id, lot_id, quantity: -4 })
  unbookStock(admin, bill('transfer'))
  expect(balancesOf(admin.records)).toEqual(before)
})
