/*
 * Serves the repair warehouse's stock-in documents: listing, showing, saving, passing and removing
 * them. Reading turns a document and its lines into rows with amounts and warehouse names. Writing
 * checks the sent fields here and leaves the rules on lines, status and stock to `stock-in`. A
 * document is saved first and passed later, or both in one call when `audit_status` is '1'.
 */
import { DECISION } from '@/contract/books'
import { lineAmount, sumOf, toFen, yuan } from '@/contract/money'
import { type RepairInStorageDocument, STOCK_IN_FILTER } from '@/contract/repairs'
import { GoodsItems, Variants } from '../books/tables/goods'
import { Warehouses } from '../books/tables/stock'
import { usualPrices } from '../books/usual-prices'
import { days, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { day, entryOf, fewAlike, id, jsonRecords, longText, oneOf, optional, text } from '../core/fields'
import { paging } from '../core/paging'
import { revisionOf } from '../core/revisions'
import { among, type Records } from '../core/store'
import { allUnits } from '../goods/rows'
import { askOfAwaited } from '../warehouses/awaited'
import { STOCK_IN_REVIEW, lineFields, linesOf, passStockIn, removeStockIn, stockInOf, writeStockIn } from './stock-in'
import { type StockIn, StockInLines, StockIns } from './tables'

/**
 * Joins a document with its lines and works out what is not stored: 3 pieces at 1480 make a line
 * total of 4440 yuan. A warehouse that no longer exists shows an empty name. The revision is sent
 * along with the row.
 */
function documentRow(records: Records, document: StockIn): RepairInStorageDocument {
  const { id: order_id, order_sn, add_time, user_name, audit_status } = document
  const goods_list = linesOf(records, order_id).map((line) => ({
    ...line,
    audit_status,
    total_price: yuan(lineAmount(line.goods_number, line.shop_price)),
    w_name: records.get(Warehouses, line.w_id)?.w_name ?? '',
    ...usualPrices(records, { ...line, gid: line.goods_id, wid: line.w_id }, line.product_ratio),
  }))
  // Line totals are yuan by now, so they are turned back into fen and added as such.
  const all_total_price = yuan(sumOf(goods_list, (line) => toFen(line.total_price)))
  return { order_sn, add_time, user_name, all_total_price, goods_list, revision: revisionOf(StockIns, document) }
}

/**
 * Documents are addressed by their number, not their id; on saving, an empty number is allowed.
 */
const named = { order_sn: text('单号') }

export default {
  '/api/repair/repair_in': endpoint(
    'repairs.read',
    {
      page: paging(),
      key: text(),
      goods_name: text(),
      goods_attr: text(),
      status: entryOf({ [STOCK_IN_FILTER.waits]: DECISION.waits, [STOCK_IN_FILTER.passed]: DECISION.passed }, '状态'),
      start: day('开始日期'),
      end: day('结束日期'),
      to_wid: id(),
      user_id: id(),
    },
    ({ page, key, goods_name, goods_attr, status, start, end, to_wid, user_id }, { records }) => {
      // These filters are about lines, not documents; a warehouse id of 0 means any warehouse.
      const line = { goods_name: { has: goods_name }, goods_attr_value: { has: goods_attr }, w_id: to_wid || undefined }
      // The lines are searched only when one of their filters is set. The document then needs a
      // single line that meets all of them at once; matches spread over different lines do not
      // count.
      const where = {
        order_sn: { has: key },
        audit_status: status,
        add_time: days(start, end),
        user_id: user_id || undefined,
        id: goods_name || goods_attr || to_wid ? among(StockInLines, 'order_id', line) : undefined,
      }
      return rows(records.find(StockIns, { where, order: ['-id'], ...page }).map((document) => documentRow(records, document)))
    },
  ),

  '/api/repair/repair_instorage_info': endpoint('repairs.read', named, ({ order_sn }, { records }) =>
    found(
      documentRow(records, stockInOf(records, order_sn)).goods_list.map((line) => ({
        ...line,
        unit_list: allUnits(records.need(GoodsItems, line.goods_id), records.get(Variants, line.goods_attr)),
      })),
    ),
  ),

  '/api/repair/add_repair_instorage': writingOnce(
    'repairs.write',
    ({ audit_status }) => (audit_status === '1' ? '维修入库免审确认' : '保存维修入库单'),
    {
      goods_list: fewAlike(jsonRecords(lineFields, '商品'), 'goods_id', 'goods_attr'),
      audit_status: oneOf(['0', '1'], '审核方式'),
      awaited: optional(longText()),
      ...named,
    },
    ({ goods_list, audit_status, order_sn, awaited }, call) => {
      // Stock names warehouse and goods `wid` and `gid`, so the sent lines are renamed for the
      // question about awaited goods, which is asked before anything is written.
      const coming = goods_list.map(({ w_id: wid, goods_id: gid, goods_attr }) => ({ wid, gid, goods_attr }))
      askOfAwaited(call.records, coming, awaited)
      const document = writeStockIn(call, goods_list, order_sn)
      const passes = Number(audit_status) === DECISION.passed
      // Passing at once runs the same steps as a later review, including the demand for a
      // reviewing right, so `repairs.write` alone is not enough.
      if (passes) passStockIn(call, document)
      call.about(document.order_sn)
      // The number goes back to the caller, who needs it to review, change or remove the document.
      return done(passes ? '入库成功' : '已提交审核', 1, { order_sn: document.order_sn })
    },
  ),

  '/api/repair/in_storage_audit': writing(STOCK_IN_REVIEW, '审核维修入库单', named, ({ order_sn }, call) => {
    passStockIn(call, stockInOf(call.records, order_sn))
    call.about(order_sn)
    return done('审核通过')
  }),

  '/api/repair/del_repair_instorage': writing(['repairs.write', 'repairs.review'], '移除维修入库单', named, ({ order_sn }, call) => {
    removeStockIn(call, stockInOf(call.records, order_sn))
    call.about(order_sn)
    return done('移除成功')
  }),
}
