// What the documents of the warehouse share: how their lines are read, written, found again and listed.
import { DECISION } from '@/contract/books'
import { addNumbers, lineAmount, pricePerPiece, readNumber, sumOf, toFen, yuan } from '@/contract/money'
import { AUDIT_FILTER, type StockDocumentRow, type StockLineRow } from '@/contract/warehouses'
import type { Bill } from '@/service/books/bills'
import { clock } from '@/service/core/clock'
import { done, type WritingCall } from '@/service/core/endpoints'
import { entryOf, fewAlike, type Field, ids, oneOf, records as listOf, Refusal, refuse, required, text } from '@/service/core/fields'
import { nextNumber } from '@/service/core/numbers'
import type { Slice } from '@/service/core/paging'
import { revisionOf } from '@/service/core/revisions'
import { among, type Records, type Where } from '@/service/core/store'
import { batchWith } from '../../books/batches'
import { lackOf } from '../../books/stock'
import { Variants } from '../../books/tables/goods'
import { StockRows } from '../../books/tables/stock'
import { namesOf } from '../names'
import { type StockDocument, type StockDocumentKind, StockDocuments, type StockLine, StockLines } from './tables'

export const WRITER_OR_REVIEWER = ['stock.write', 'stock.review'] as const

/** No warehouse holds more, and no piece costs more: amounts stay exact. */
const MOST = 9_000_000

/** A typed quantity or price that may be 0. */
export function figureOf(typed: string, label: string): number {
  const read = readNumber(typed) ?? refuse(typed ? `${label}必须是数字` : `请输入${label}`)
  return read < 0 ? refuse(`${label}不能小于0`) : read > MOST ? refuse(`${label}太大`) : addNumbers(read)
}

export const quantityOf = (typed: string, label = '数量') => figureOf(typed, label) || refuse(`${label}必须大于0`)

export const goodsList = <const K extends string>(fields: readonly K[], ...told: K[]) =>
  required(fewAlike(listOf(fields, '商品'), ...told), '商品')

/** The lines that an action is about. */
export const lineIds = required(ids('单据'), '单据')

/** The state that a list is asked for; undefined for all. */
export const auditFilter = entryOf(
  { 0: undefined, [AUDIT_FILTER.waits]: DECISION.waits, [AUDIT_FILTER.passed]: DECISION.passed, [AUDIT_FILTER.refused]: DECISION.refused },
  '审核状态',
)
export const decision = oneOf(['1', '-1'], '审核结果')

/** Reads the lines of a request; a refusal says which one is meant. */
export const eachLine = <Sent, Line>(sent: Sent[], read: (line: Sent) => Line) =>
  sent.map((line, at) => {
    try {
      return read(line)
    } catch (error) {
      throw error instanceof Refusal ? new Refusal(`第${at + 1}个商品：${error.message}`) : error
    }
  })

/** The row that somebody chose goes with its warehouse; that of a specification stays behind, where nobody would see its stock. */
export function stockRowNamed(records: Records, id: string) {
  const row = records.need(StockRows, Number(id) || refuse('没有选择商品'), '所在仓库已被同事删除，请移除这一行')
  records.need(Variants, row.goods_attr, '规格已被同事删除，请移除这一行')
  return row
}

type NewLine = Omit<StockLine, 'id' | 'kind' | 'document_id' | 'status'>

/** Reads the lines of goods that leave. Several may draw on one row or batch, but together on no more than it holds. */
export function leavingLines(records: Records) {
  const drawn = new Map<string, number>()
  const draw = (from: string, quantity: number) => drawn.set(from, addNumbers(drawn.get(from), quantity)).get(from)!
  return (sent: Record<'stock_id' | 'quantity' | 'price' | 'lot_number', string> & { note?: string }): NewLine => {
    const { lot_number, note = '' } = sent
    const row = stockRowNamed(records, sent.stock_id)
    const { id: stock_id, wid, gid, goods_attr } = row
    const quantity = quantityOf(sent.quantity)
    const price = figureOf(sent.price || yuan(row.cost_price), '单价')
    if (draw(`${stock_id}`, quantity) > row.goods_number) refuse(lackOf(records, row))
    const lot_id = lot_number ? batchWith(records, row, lot_number, draw(`${stock_id} ${lot_number}`, quantity)).id : 0
    const figures = { quantity, price: toFen(price), amount: lineAmount(quantity, price) }
    return { stock_id, wid, gid, goods_attr, ...figures, lot_number, lot_id, note }
  }
}

/** The order in which lines leave: those without a batch take the oldest goods, which another line may have named. */
export const namedBatchesFirst = (lines: StockLine[]) =>
  [...lines].sort((one, other) => Number(!one.lot_number) - Number(!other.lot_number))

const PREFIXES = { warehousing: 'CP', transfer: 'DB', picking: 'LL' }

export function addDocument(call: WritingCall, head: Pick<StockDocument, 'kind'> & Partial<StockDocument>, lines: NewLine[]) {
  const { records, account } = call
  const { kind } = head
  const order_sn = nextNumber(records, PREFIXES[kind])
  const writer = { user_id: account.user_id, user_name: account.user_name, add_time: clock.now() }
  const document_id = records.add(StockDocuments, { note: '', ...head, order_sn, ...writer }).id
  const status = kind === 'picking' ? DECISION.passed : DECISION.waits
  call.about(order_sn)
  return { order_sn, lines: lines.map((line) => records.add(StockLines, { ...line, kind, document_id, status })) }
}

export function billOf(records: Records, { document_id }: StockLine): Bill {
  const { kind, id, order_sn, picking_name } = records.need(StockDocuments, document_id)
  return { kind, id, sn: order_sn, party_name: picking_name }
}

/** The lines that an action names, all of which must still be there. The log names their documents. */
export function linesNamed({ records, about }: WritingCall, kind: StockDocumentKind, named: number[]): StockLine[] {
  const lines = records.find(StockLines, { where: { kind, id: named }, order: ['id'] })
  if (lines.length < new Set(named).size) refuse('没有找到单据，可能已被同事删除')
  about([...new Set(lines.map((line) => billOf(records, line).sn))].join())
  return lines
}

/** A document goes with its last line. */
export function removeLine(records: Records, { id, document_id }: StockLine) {
  records.remove(StockLines, id)
  if (!records.first(StockLines, { document_id })) records.remove(StockDocuments, document_id)
}

/** `log_list`: a batch number, "_", and how many batches were on offer. The number itself may hold "_". */
export const chosenBatch: Field<string> = (value, name) => text('批号')(value, name).replace(/_\d*$/, '') || refuse('请选择批号')

/** A decision about a document is one about its lines. */
const revisionOfLines = (lines: StockLine[]) => lines.map((line) => revisionOf(StockLines, line)).join()

/** Names the batch of a line that has none. Its goods must lie in their row. */
export function giveBatch(records: Records, line: StockLine, lot_number: string): StockLine {
  if (line.lot_number) refuse('该商品已有批号')
  const lot_id = batchWith(records, line, lot_number, line.quantity).id
  return records.edit(StockLines, line.id, { lot_number, lot_id })!
}

export const batchSaved = (records: Records, { document_id }: StockLine) =>
  done('批号已保存', 0, { revision: revisionOfLines(records.find(StockLines, { where: { document_id }, order: ['id'] })) })

interface Search {
  kind: StockDocumentKind
  /** only lines in this state are listed */
  status?: StockLine['status']
  head?: Where<typeof StockDocuments>
  /** a document is found by any one of its lines */
  line: Where<typeof StockLines>
  page: Slice
}

/** A page of documents, the newest first, with what their kind adds to the head and to each line. */
export function documentRows<Head, Line>(
  records: Records,
  { kind, status, head, line, page }: Search,
  own: {
    head: (document: StockDocument, row: StockDocumentRow) => Head
    line: (line: StockLine, row: StockLineRow, warehouse: (wid: number) => string) => Line
  },
): (StockDocumentRow<StockLineRow & Line> & Head)[] {
  const where = { ...head, kind, id: among(StockLines, 'document_id', { ...line, kind, status: status ?? Object.values(DECISION) }) }
  const documents = records.find(StockDocuments, { where, ...page })
  const all = records.find(StockLines, { where: { document_id: documents.map(({ id }) => id), status }, order: ['id'] })
  const { goods, warehouse } = namesOf(records, all)

  function lineRow(line: StockLine) {
    const { id, wid, quantity, written, lot_number, lot_id, note } = line
    const row: StockLineRow = {
      id,
      ...goods(line),
      ...(written && { unit: written.unit }),
      goods_number: written?.number ?? quantity,
      shop_price: line.amount ? pricePerPiece(line.amount, written?.number ?? quantity) : yuan(line.price),
      total_price: yuan(line.amount),
      wid,
      w_name: warehouse(wid),
      goods_lot_number: lot_number,
      instorage_log_id: lot_id || '',
      note,
    }
    return { ...row, ...own.line(line, row, warehouse) }
  }

  return documents.map((document) => {
    const { order_sn, user_name, add_time, note } = document
    const lines = all.filter(({ document_id }) => document_id === document.id)
    const total_price = yuan(sumOf(lines, ({ amount }) => amount))
    const named = { id: lines.map(({ id }) => id).join(), revision: revisionOfLines(lines) }
    const row = { ...named, order_sn, user_name, add_time, note, total_price, goods_list: lines.map(lineRow) }
    return { ...row, ...own.head(document, row) }
  })
}
