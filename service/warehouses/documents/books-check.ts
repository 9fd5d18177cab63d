import { DECISION } from '@/contract/books'
import { addNumbers } from '@/contract/money'
import { type AreaCheck, grouped, sum } from '@/service/books/check/area-check'
import { Counts, StockDocuments, StockLines, surplusOf } from './tables'

export default (({ records, holds, booked, equal }) => {
  const linesOf = grouped(records.find(StockLines), (line) => line.document_id)
  for (const { id, kind, order_sn } of records.find(StockDocuments)) {
    const lines = linesOf(id)
    const moved = sum(lines, ({ status, is_back, quantity }) => (status === DECISION.passed && !is_back ? quantity : 0))
    const stock = addNumbers(booked(kind, id).stock, booked('pickingReturn', id).stock)
    equal(`goods of ${order_sn}`, stock, { warehousing: moved, transfer: 0, picking: -moved }[kind])
    for (const { status, stock_id, quantity } of lines) if (kind === 'transfer' && status === DECISION.waits) holds(stock_id, quantity)
  }
  for (const count of records.find(Counts))
    equal(`goods of ${count.order_sn}`, booked('count', count.id).stock, count.status === DECISION.passed ? surplusOf(count) : 0)
}) satisfies AreaCheck
