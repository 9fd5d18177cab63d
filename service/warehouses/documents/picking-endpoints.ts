// Picking: goods that a colleague takes for the company's own use. They leave at once, and may be brought back.
import { type PickingDocument, PickingLine } from '@/contract/warehouses'
import { type Booker, days, done, endpoint, rows, writing, writingOnce } from '@/service/core/endpoints'
import { day, id, refuse, text } from '@/service/core/fields'
import { paging } from '@/service/core/paging'
import { Accounts } from '@/service/core/session'
import { Departments } from '@/service/staff/tables'
import { moveStock, unbookStock } from '../../books/stock'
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
} from './lines'
import { type StockLine, StockLines } from './tables'

function handOut(call: Booker, line: StockLine) {
  const { id: line_id, stock_id, quantity, amount, lot_number } = line
  moveStock(call, billOf(call.records, line), { stock_id, quantity: -quantity, amount, lot_number, line_id })
}

function bringBack(call: Booker, line: StockLine) {
  unbookStock(call, billOf(call.records, line), line.id, 'pickingReturn')
  call.records.change(StockLines, line.id, { is_back: 1 })
}

export default {
  /** `user_id` is who took the goods. */
  '/api/warehouse/picking_list': endpoint(
    'stock.read',
    { page: paging(), goods_name: text(), user_id: id(), wid: id(), start_time: day('开始时间'), end_time: day('结束时间') },
    ({ page, goods_name, user_id, wid, start_time, end_time }, { records }) => {
      const head = { picking_id: user_id || undefined, add_time: days(start_time, end_time) }
      return rows<PickingDocument>(
        documentRows(
          records,
          { kind: 'picking', head, line: { ...ofGoods(goods_name), wid: wid || undefined }, page },
          {
            head: ({ picking_name = '', depart_name = '' }) => ({ picking_name, depart_name }),
            line: ({ is_back }) => ({ is_back: is_back ?? (0 as const) }),
          },
        ),
      )
    },
  ),

  '/api/warehouse/picking_add': writingOnce(
    'stock.write',
    '新增领料单',
    { goods_list: goodsList(PickingLine, 'stock_id'), note: text('备注'), depart_id: id(), picking_id: id() },
    ({ goods_list, ...head }, call) => {
      const { records } = call
      const read = eachLine(goods_list, leavingLines(records))
      const picking_name = records.need(Accounts, head.picking_id, '请选择领料人').user_name
      const depart_name = head.depart_id ? records.need(Departments, head.depart_id, '没有找到部门').depart_name : ''
      const { order_sn, lines } = addDocument(call, { kind: 'picking', ...head, picking_name, depart_name }, read)
      for (const line of namedBatchesFirst(lines)) handOut(call, line)
      return done('领料成功', 0, { order_sn })
    },
  ),

  /** Of a document that has partly come back, the rest. */
  '/api/warehouse/picking_back': writing('stock.write', '退料', { id: lineIds }, (sent, call) => {
    const out = linesNamed(call, 'picking', sent.id).filter((line) => !line.is_back)
    if (!out.length) refuse('已经退过料')
    for (const line of out) bringBack(call, line)
    return done('退料成功', 0)
  }),

  '/api/warehouse/picking_del': writing('stock.write', '删除领料单', { id: lineIds }, (sent, call) => {
    for (const line of linesNamed(call, 'picking', sent.id)) {
      if (!line.is_back) bringBack(call, line)
      removeLine(call.records, line)
    }
    return done('删除成功', 0)
  }),

  /** The goods were taken off the oldest batches; they are booked anew from the one that is named. */
  '/api/warehouse/picking_lot_add': writing('stock.write', '输入领料批号', { id: id(), log_list: chosenBatch }, (sent, call) => {
    const line = linesNamed(call, 'picking', [sent.id])[0]!
    if (line.is_back) refuse('已经退过料')
    unbookStock(call, billOf(call.records, line), line.id)
    handOut(call, giveBatch(call.records, line, sent.log_list))
    return batchSaved(call.records, line)
  }),
}
