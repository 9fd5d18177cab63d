// Transfers between warehouses. A waiting one holds its goods; they move when it is passed.
import { DECISION } from '@/contract/books'
import { SAME_WAREHOUSE, TRANSFER_FILTER, TransferGoodsLine, type TransferOrder } from '@/contract/warehouses'
import { type Booker, days, done, endpoint, rows, writing, writingOnce } from '@/service/core/endpoints'
import { day, entryOf, id, ignored, orTell, refuse, text } from '@/service/core/fields'
import { paging } from '@/service/core/paging'
import { demand, may } from '@/service/core/rights'
import { holdStock, lackOf, transferStock, unbookStock } from '../../books/stock'
import { Warehouses } from '../../books/tables/stock'
import { ofGoods } from '../names'
import {
  addDocument,
  batchSaved,
  billOf,
  chosenBatch,
  documentRows,
  eachLine,
  giveBatch,
  goodsList,
  leavingLines,
  lineIds,
  linesNamed,
  namedBatchesFirst,
  removeLine,
  stockRowNamed,
  WRITER_OR_REVIEWER,
} from './lines'
import { StockDocuments, type StockLine, StockLines } from './tables'

function pass(call: Booker, line: StockLine) {
  const { id, stock_id, quantity, to_wid = 0, lot_number } = line
  holdStock(call.records, stock_id, -quantity)
  transferStock(call, billOf(call.records, line), { stock_id, quantity, to_wid, lot_number, line_id: id })
  call.records.change(StockLines, id, { status: DECISION.passed })
}

const undoTransfer = (call: Booker, line: StockLine) =>
  orTell(() => unbookStock(call, billOf(call.records, line), line.id), '，请另开一张调拨单调回')

const isPassed = ({ status }: StockLine) => status === DECISION.passed
const isTakenBack = ({ status }: StockLine) => status === DECISION.refused

/** What was taken back waits again, like one that was just written. */
function sendAgain({ records }: Booker, { id, stock_id, to_wid, quantity }: StockLine) {
  const row = stockRowNamed(records, String(stock_id))
  records.need(Warehouses, to_wid!)
  if (quantity > row.goods_number) refuse(lackOf(records, row))
  holdStock(records, stock_id, quantity)
  records.change(StockLines, id, { status: DECISION.waits })
}

const SENT = '已提交，审核通过后调拨'

export default {
  '/api/warehouse/allot_list': endpoint(
    'stock.read',
    {
      page: paging(),
      goods_name: text(),
      goods_attr: text(),
      user_id: id(),
      wid: id(),
      to_wid: id(),
      start_time: day('开始时间'),
      end_time: day('结束时间'),
      zt_type: entryOf(
        {
          [TRANSFER_FILTER.waits]: DECISION.waits,
          [TRANSFER_FILTER.passed]: DECISION.passed,
          [TRANSFER_FILTER.takenBack]: DECISION.refused,
        },
        '审核状态',
      ),
    },
    ({ page, goods_name, goods_attr, user_id, wid, to_wid, start_time, end_time, zt_type: status }, { records }) => {
      const head = { user_id: user_id || undefined, add_time: days(start_time, end_time) }
      const line = { ...ofGoods(goods_name, goods_attr), wid: wid || undefined, to_wid: to_wid || undefined }
      return rows<TransferOrder>(
        documentRows(
          records,
          { kind: 'transfer', status, head, line, page },
          {
            head: ({ bill_title_marke = '', bill_marke = '' }) => ({ bill_title_marke, bill_marke }),
            line: ({ to_wid = 0 }, row, warehouse) => ({
              goods_price: row.total_price,
              wid_name: row.w_name,
              towid_name: warehouse(to_wid),
            }),
          },
        ),
      )
    },
  ),

  '/api/warehouse/allot_add': writingOnce(
    'stock.write',
    '新增调拨单',
    {
      goods_list: goodsList(TransferGoodsLine, 'stock_id'),
      new_note: text('备注'),
      bill_title_marke: text('单据抬头'),
      bill_marke: text('单据备注'),
    },
    ({ goods_list, new_note: note, ...texts }, call) => {
      const { records } = call
      const leaving = leavingLines(records)
      const read = eachLine(goods_list, (sent) => {
        const line = leaving(sent)
        const to_wid = records.need(Warehouses, Number(sent.to_wid) || refuse('请选择转入仓库')).w_id
        return to_wid === line.wid ? refuse(SAME_WAREHOUSE) : { ...line, to_wid }
      })
      const { order_sn, lines } = addDocument(call, { kind: 'transfer', note, ...texts }, read)
      for (const { stock_id, quantity } of lines) holdStock(records, stock_id, quantity)
      return done(SENT, 0, { order_sn })
    },
  ),

  /** One that was taken back is sent again by its keeper, and passed at once by a reviewer. */
  '/api/warehouse/allot_audit': writing(WRITER_OR_REVIEWER, '审核调拨单', { id: lineIds }, (sent, call) => {
    const lines = linesNamed(call, 'transfer', sent.id)
    if (lines.some(isPassed)) refuse('该调拨单已经审核过')
    eachLine(lines, (line) => isTakenBack(line) && sendAgain(call, line))
    if (lines.every(isTakenBack) && !may(call, 'stock.review')) {
      call.about(billOf(call.records, lines[0]!).sn, '重新提交调拨单')
      return done(SENT, 0)
    }
    demand(call, 'stock.review')
    for (const line of namedBatchesFirst(lines)) pass(call, line)
    return done('已通过，商品已调拨', 0)
  }),

  /** The goods come back. It stands in nobody's queue until somebody has changed it and sends it again. */
  '/api/warehouse/allot_rollback': writing(
    WRITER_OR_REVIEWER,
    '撤回调拨单',
    { order_sn: text(), add_time: ignored },
    ({ order_sn }, call) => {
      const { records } = call
      const document = records.first(StockDocuments, { kind: 'transfer', order_sn }) ?? refuse('没有找到调拨单')
      const lines = records.find(StockLines, { where: { document_id: document.id, status: DECISION.passed } })
      if (!lines.length) refuse('该调拨单还没有通过')
      for (const line of lines) {
        undoTransfer(call, line)
        records.change(StockLines, line.id, { status: DECISION.refused })
      }
      call.about(order_sn)
      return done('商品已退回，修改后可以再次通过', 0)
    },
  ),

  '/api/warehouse/allot_del': writing(WRITER_OR_REVIEWER, '删除调拨单', { id: lineIds }, (sent, call) => {
    for (const line of [...linesNamed(call, 'transfer', sent.id)].reverse()) {
      if (isPassed(line)) undoTransfer(call, line)
      else if (!isTakenBack(line)) holdStock(call.records, line.stock_id, -line.quantity)
      removeLine(call.records, line)
    }
    return done('删除成功', 0)
  }),

  '/api/warehouse/allot_lot_add': writing(WRITER_OR_REVIEWER, '输入调拨批号', { id: id(), log_list: chosenBatch }, (sent, call) => {
    const line = linesNamed(call, 'transfer', [sent.id])[0]!
    if (isPassed(line)) {
      undoTransfer(call, line)
      holdStock(call.records, line.stock_id, line.quantity)
    }
    const numbered = giveBatch(call.records, line, sent.log_list)
    if (isPassed(line)) pass(call, numbered)
    return batchSaved(call.records, line)
  }),
}
