// Product warehousing: goods that come in without a purchase, such as a company's first stock. They count once the entry is passed.
import { DECISION } from '@/contract/books'
import { addNumbers, lineAmount, toFen, yuan } from '@/contract/money'
import { cleanText } from '@/contract/underscore-list'
import { MAIN_WAREHOUSE, type ProductWarehousingEntry, ProductWarehousingLine } from '@/contract/warehouses'
import { GoodsItems, purchasePrice, usualPrices, Variants } from '@/service/books/tables/goods'
import { done, endpoint, rows, writing, writingOnce } from '@/service/core/endpoints'
import { longText, optional, refuse, text } from '@/service/core/fields'
import { paging } from '@/service/core/paging'
import type { Records } from '@/service/core/store'
import { allUnits } from '@/service/goods/rows'
import { receiveStock } from '../../books/stock'
import { Warehouses } from '../../books/tables/stock'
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
import { StockLines } from './tables'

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
            line: ({ written, gid, goods_attr, quantity }, row) => ({
              goods_attr_value: written?.attr_value || row.goods_attr_name,
              ...usualPrices(records.need(GoodsItems, gid), records.get(Variants, goods_attr), quantity / row.goods_number),
            }),
          },
        ),
      ),
  ),

  '/api/warehouse/direct_add': writingOnce(
    'stock.write',
    '新增产品入库单',
    { goods_list: goodsList(ProductWarehousingLine, 'goods_id', 'goods_attr'), awaited: optional(longText()) },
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
        const { wid, gid, goods_attr, quantity, amount: value, lot_number: goods_lot_number } = line
        const entry = { wid, gid, goods_attr, quantity, value, goods_lot_number, line_id: line.id }
        const lot_id = passes ? receiveStock(call, billOf(records, line), entry).lot_id : 0
        records.change(StockLines, line.id, { status: passes ? DECISION.passed : DECISION.refused, lot_id })
      }
      return done(passes ? '已通过，商品已入库' : '已拒绝', 0)
    },
  ),
}
