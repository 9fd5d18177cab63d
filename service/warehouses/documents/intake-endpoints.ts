// Product warehousing: goods that come in without a purchase, such as a company's first stock. They count once the entry is passed.
import { DECISION } from '@/contract/books'
import { addNumbers, lineAmount, toFen, yuan } from '@/contract/money'
import { cleanText } from '@/contract/underscore-list'
import { MAIN_WAREHOUSE, type ProductWarehousingEntry, ProductWarehousingLine } from '@/contract/warehouses'
import { GoodsItems, purchasePrice, Variants } from '@/service/books/tables/goods'
import { usualPrices } from '@/service/books/usual-prices'
import { type Booker, done, endpoint, rows, writing, writingOnce } from '@/service/core/endpoints'
import { agreedTo, id, longText, refuse, required, text } from '@/service/core/fields'
import { paging } from '@/service/core/paging'
import type { Records } from '@/service/core/store'
import { allUnits } from '@/service/goods/rows'
import { entriesOf } from '../../books/bills'
import { placeOf, receiveStock, unbookStock } from '../../books/stock'
import { GoodsLots, StockMovements, Warehouses } from '../../books/tables/stock'
import { askOfAwaited } from '../awaited'
import { ofGoods } from '../names'
import {
  addDocument,
  auditFilter,
  billOf,
  decision,
  documentRows,
  eachLine,
  figureOf,
  goodsList,
  lineIds,
  linesNamed,
  quantityOf,
} from './lines'
import { StockDocuments, type StockLine, StockLines } from './tables'

function readLine(records: Records, sent: Record<(typeof ProductWarehousingLine)[number], string>) {
  const { note, lot_number } = sent
  const goods = records.first(GoodsItems, { id: Number(sent.goods_id) || 0, is_delete: 0 }) ?? refuse('没有找到商品')
  const variant = records.first(Variants, { id: Number(sent.goods_attr) || 0, goods_id: goods.goods_id }) ?? refuse('没有找到规格')
  const warehouse =
    records.first(Warehouses, sent.wid ? { id: Number(sent.wid) || 0 } : { ismain: MAIN_WAREHOUSE }) ?? refuse('没有找到仓库')
  const units = allUnits(goods, variant)
  const unit = sent.unit ? (units.find(({ unit_name }) => cleanText(unit_name) === sent.unit) ?? refuse('没有找到单位')) : units[0]!
  const ratio = Number(unit.unit_ratio)
  const number = quantityOf(sent.quantity)
  // Goods that are free are said to be so.
  const usual = purchasePrice(goods, variant) * ratio
  const price = figureOf(sent.price || (usual ? yuan(usual) : ''), '单价')
  return {
    stock_id: 0,
    wid: warehouse.w_id,
    gid: goods.goods_id,
    goods_attr: variant.goods_attr_id,
    quantity: addNumbers(number * ratio) || refuse('数量必须大于0'),
    price: toFen(price),
    amount: lineAmount(number, price),
    written: { unit: unit.unit_name, number, attr_value: sent.attr_value },
    lot_number,
    lot_id: 0,
    note,
  }
}

function bringIn(call: Booker, line: StockLine, instead?: number) {
  const { id: line_id, wid, gid, goods_attr, quantity, amount: value, lot_number: goods_lot_number } = line
  const goods = { wid, gid, goods_attr, quantity, value, goods_lot_number, line_id, instead }
  const { lot_id } = receiveStock(call, billOf(call.records, line), goods)
  call.records.change(StockLines, line_id, { status: DECISION.passed, lot_id })
}

export default {
  '/api/warehouse/direct_list': endpoint(
    'stock.read',
    { goods_name: text(), page: paging(), audit_status: auditFilter },
    ({ goods_name, page, audit_status: status }, { records }) =>
      rows<ProductWarehousingEntry>(
        documentRows(
          records,
          { kind: 'warehousing', status, line: ofGoods(goods_name), page },
          {
            head: (_, { id }) => ({ audit_id_list: id }),
            line: ({ written, ...line }, row) => ({
              goods_attr_value: written?.attr_value || row.goods_attr_name,
              ...usualPrices(records, line, line.quantity / row.goods_number),
            }),
          },
        ),
      ),
  ),

  '/api/warehouse/direct_add': writingOnce(
    'stock.write',
    '新增产品入库单',
    { goods_list: goodsList(ProductWarehousingLine, 'goods_id', 'goods_attr'), awaited: agreedTo(longText()) },
    (sent, call) => {
      const lines = eachLine(sent.goods_list, (line) => readLine(call.records, line))
      askOfAwaited(call.records, lines, sent.awaited)
      const { order_sn } = addDocument(call, { kind: 'warehousing' }, lines)
      return done('已提交，审核通过后入库', 0, { order_sn })
    },
  ),

  '/api/warehouse/direct_audit': writing(
    'stock.review',
    ({ audit_status }) => (audit_status === '1' ? '审核产品入库单' : '拒绝产品入库单'),
    { id: lineIds, audit_status: decision },
    ({ id, audit_status }, call) => {
      const { records } = call
      const passes = audit_status === '1'
      for (const line of linesNamed(call, 'warehousing', id)) {
        if (line.status !== DECISION.waits) refuse('该入库单已经审核过')
        if (passes) bringIn(call, line)
        else records.change(StockLines, line.id, { status: DECISION.refused })
      }
      return done(passes ? '已通过，商品已入库' : '已拒绝', 0)
    },
  ),

  /**
   * What has been sold since took the wrong price along. So the goods enter once more at the right one, in the place of the first entry, and
   * then leave as if they had never come at the other.
   */
  '/api/warehouse/direct_price': writingOnce(
    'stock.review',
    '更正入库单价',
    { id: id('入库商品'), price: required(text('单价'), '单价') },
    (sent, call) => {
      const { records } = call
      const line = linesNamed(call, 'warehousing', [sent.id])[0]!
      if (line.status !== DECISION.passed) refuse('只有已通过的入库单需要更正单价')
      const price = figureOf(sent.price, '单价')
      // What costs less than a fen differs in its total alone.
      const amount = lineAmount(line.written?.number ?? line.quantity, price)
      if (amount === line.amount) refuse('单价没有变')
      const { order_sn: former } = records.need(StockDocuments, line.document_id)
      const { id: _, ...goods } = line
      const { order_sn, lines } = addDocument(call, { kind: 'warehousing' }, [
        {
          ...goods,
          wid: placeOf(records, line.wid),
          price: toFen(price),
          amount,
          lot_number: records.get(GoodsLots, line.lot_id)?.goods_lot_number ?? line.lot_number,
          note: `更正${former}的单价`,
        },
      ])
      const came = entriesOf(records, StockMovements, billOf(records, line)).find(({ line_id }) => line_id === line.id)!
      bringIn(call, lines[0]!, came.instead ?? came.id)
      unbookStock(call, billOf(records, line), line.id)
      records.change(StockLines, line.id, { status: DECISION.refused, note: `单价已更正，见${order_sn}` })
      return done('单价已更正', 0, { order_sn })
    },
  ),
}
