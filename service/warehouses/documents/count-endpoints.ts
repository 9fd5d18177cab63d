// Stock-taking. Passing a count books the difference that it found, not the counted figure: goods may have moved since.
import { DECISION } from '@/contract/books'
import { lineAmount, yuan } from '@/contract/money'
import { StockTakingLine, type StockTakingRecord } from '@/contract/warehouses'
import type { Bill } from '@/service/books/bills'
import { clock } from '@/service/core/clock'
import { days, done, endpoint, found, rows, writing, type WritingCall } from '@/service/core/endpoints'
import { day, id, refuse, text } from '@/service/core/fields'
import { nextNumber } from '@/service/core/numbers'
import { paging } from '@/service/core/paging'
import { revisionOf } from '@/service/core/revisions'
import type { Records } from '@/service/core/store'
import { moveStock, worthOf } from '../../books/stock'
import { GoodsItems, purchasePrice, Variants } from '../../books/tables/goods'
import { StockRows, type StoredStock } from '../../books/tables/stock'
import { namesOf, ofGoods } from '../names'
import { auditFilter, decision, eachLine, figureOf, goodsList, stockRowNamed, WRITER_OR_REVIEWER } from './lines'
import { type Count, Counts, surplusOf } from './tables'

/** The price as the form fills it in: whoever leaves it says nothing of what the goods are worth. */
const untouched = (records: Records, { gid, goods_attr }: StoredStock) =>
  yuan(purchasePrice(records.need(GoodsItems, gid), records.get(Variants, goods_attr)))

/** What the difference is worth: missing goods leave at the row's average, and so do more enter unless they were given a price. */
function worthOfSurplus(records: Records, count: Count) {
  const surplus = surplusOf(count)
  if (count.value !== undefined) return count.value
  if (surplus > 0 && count.price) return lineAmount(surplus, count.price)
  const row = records.get(StockRows, count.stock_id)
  return row ? worthOf(records, row, surplus) : 0
}

function countRows(records: Records, counts: Count[]): StockTakingRecord[] {
  const { goods, warehouse } = namesOf(records, counts)
  return counts.map((count) => {
    const { id, order_sn, wid, goods_number, stock_number, note, user_name, add_time, audit_time } = count
    const { goods_name, goods_thumb, goods_attr_name, unit } = goods(count)
    const difference = surplusOf(count)
    const value = worthOfSurplus(records, count)
    return {
      id,
      order_sn,
      goods_name,
      goods_thumb,
      goods_attr_name,
      unit,
      wid,
      w_name: warehouse(wid),
      goods_number,
      stock_number,
      difference,
      price: yuan(difference ? value / difference : lineAmount(1, count.price)),
      difference_price: yuan(value),
      note,
      user_name,
      add_time,
      audit_status: count.status,
      audit_time,
      revision: revisionOf(Counts, count),
    }
  })
}

function numbered({ records, about }: WritingCall, order_sn: string): Count {
  about(order_sn)
  return records.first(Counts, { order_sn }) ?? refuse('没有找到盘点记录')
}

export default {
  '/api/warehouse/stock_list': endpoint(
    'stock.read',
    {
      page: paging(),
      wid: id(),
      audit_status: auditFilter,
      goods_attr_name: text(),
      goods_name: text(),
      start_time: day('开始时间'),
      end_time: day('结束时间'),
    },
    ({ page, wid, audit_status: status, goods_attr_name, goods_name, start_time, end_time }, { records }) => {
      const where = { status, wid: wid || undefined, ...ofGoods(goods_name, goods_attr_name), add_time: days(start_time, end_time) }
      return rows(countRows(records, records.find(Counts, { where, ...page })))
    },
  ),

  '/api/warehouse/stock_info': endpoint('stock.read', { id: id() }, (sent, { records }) => {
    const count = records.need(Counts, sent.id)
    const row = countRows(records, [count])[0]!
    const stock_now = records.get(StockRows, count.stock_id)?.goods_number ?? 0
    return found({ ...row, stock_now, check_number: row.stock_number, check_remark: row.note })
  }),

  /** A stock row has one waiting count at most, or its difference would be booked twice. So a repeat is refused. */
  '/api/warehouse/add_stock': writing('stock.write', '新增盘点', { goods_list: goodsList(StockTakingLine) }, (sent, call) => {
    const { records } = call
    const numbers = eachLine(sent.goods_list, ({ note, ...line }) => {
      const row = stockRowNamed(records, line.stock_id)
      const { id: stock_id, wid, gid, goods_attr, goods_number } = row
      if (records.first(Counts, { stock_id, status: DECISION.waits })) refuse('已有未审核的盘点，请先到“盘点审核”处理')
      return records.add(Counts, {
        order_sn: nextNumber(records, 'PD'),
        status: DECISION.waits,
        stock_id,
        wid,
        gid,
        goods_attr,
        goods_number,
        stock_number: figureOf(line.quantity, '盘点数量'),
        price: !line.price || Number(line.price) === Number(untouched(records, row)) ? 0 : figureOf(line.price, '单价'),
        note,
        user_name: call.account.user_name,
        add_time: clock.now(),
        audit_time: '',
      }).order_sn
    })
    call.about(numbers.length > 1 ? `${numbers[0]} ~ ${numbers.at(-1)}` : numbers[0]!)
    return done('已提交，审核通过后调整库存', 0)
  }),

  '/api/warehouse/edit_stock': writing(
    WRITER_OR_REVIEWER,
    '修改盘点记录',
    { id: id(), check_number: text('盘点的库存'), check_remark: text('盘点备注') },
    (sent, { records, about }) => {
      const count = records.need(Counts, sent.id)
      if (count.status !== DECISION.waits) refuse('该盘点记录已经审核过，不能修改')
      const stock_number = figureOf(sent.check_number, '盘点的库存')
      // Another figure was counted now, beside what the books say now.
      const { goods_number } = stock_number === count.stock_number ? count : records.need(StockRows, count.stock_id)
      records.edit(Counts, sent.id, { stock_number, goods_number, note: sent.check_remark })
      about(count.order_sn)
      return done('修改成功', 0)
    },
  ),

  '/api/warehouse/examine_stock': writing(
    'stock.review',
    ({ audit_status }) => (audit_status === '1' ? '审核盘点' : '拒绝盘点'),
    { order_sn: text(), audit_status: decision },
    ({ order_sn, audit_status }, call) => {
      const count = numbered(call, order_sn)
      if (count.status !== DECISION.waits) refuse('该盘点记录已经审核过')
      const passes = audit_status === '1'
      const quantity = surplusOf(count)
      const bill: Bill = { kind: 'count', id: count.id, sn: order_sn }
      const worth = worthOfSurplus(call.records, count)
      const move = { stock_id: count.stock_id, quantity, ...(quantity > 0 && { value: worth, of: count.price ? undefined : [] }) }
      const value = passes && quantity ? moveStock(call, bill, move).value : worth
      call.records.change(Counts, count.id, { value, status: passes ? DECISION.passed : DECISION.refused, audit_time: clock.now() })
      return done(passes ? '已通过' : '已拒绝', 0)
    },
  ),

  '/api/warehouse/del_stock': writing(WRITER_OR_REVIEWER, '删除盘点记录', { order_sn: text() }, ({ order_sn }, call) => {
    const { id, status } = numbered(call, order_sn)
    if (status === DECISION.passed) refuse('已通过的盘点记录不能删除')
    call.records.remove(Counts, id)
    return done('删除成功', 0)
  }),
}
