// The warehouses themselves, and what lies in each.
import { DECISION } from '@/contract/books'
import { addNumbers } from '@/contract/money'
import { MAIN_WAREHOUSE, STILL_STOCKED, WAREHOUSE_KINDS } from '@/contract/warehouses'
import { batchWith } from '../books/batches'
import { awaitedIn, stockRowOf, transferStock } from '../books/stock'
import { Variants } from '../books/tables/goods'
import { GoodsLots, StockRows, Warehouses } from '../books/tables/stock'
import { done, endpoint, rows, writing, writingOnce } from '../core/endpoints'
import { id, ids, oneOf, refuse, required, text } from '../core/fields'
import { nextNumber } from '../core/numbers'
import { paging } from '../core/paging'
import { among, notAmong, type Records } from '../core/store'
import { findStock } from '../goods/search'
import { regionText } from '../regions/regions'
import { quantityOf } from './documents/lines'
import { Counts } from './documents/tables'
import { namesOf } from './names'

/** How many goods lie there, and how much of them; `by` the warehouse or in all together. */
const heldIn = (records: Records, by: 'wid'[] = []) =>
  records
    .totals(StockRows, {
      where: { goods_number: { above: 0 } },
      by,
      sums: { goods_types: { variety: 'gid' }, total_number: 'goods_number' },
    })
    .map(({ wid, goods_types, total_number }) => ({ wid, held: { goods_types, total_number: addNumbers(total_number) } }))
const NOTHING = { goods_types: 0, total_number: 0 }

/** The first row of the list sums up all warehouses. It is no place of its own, and who chooses one passes it over. */
const allTogether = (records: Records) => ({
  w_id: 0,
  w_name: '全部仓库',
  w_type: '汇总',
  ismain: 0,
  region: '',
  region_name: '',
  region_address: '',
  synchro_status: 0,
  supplier_id: records.company,
  waiting_counts: records.count(Counts, { status: DECISION.waits }),
  ...heldIn(records)[0]!.held,
})

/** Gives the warehouse a row, with nothing there, for all goods that it does not list: they can then be ordered and counted. */
function listCatalogue(records: Records, wid: number) {
  for (const { goods_id, goods_attr_id } of records.find(Variants, { where: { id: notAmong(StockRows, 'goods_attr', { wid }) } }))
    stockRowOf(records, { wid, gid: goods_id, goods_attr: goods_attr_id })
}

const ONE_MAIN = '必须有一个主仓，请先把其他仓库设为主仓'

export default {
  // Most screens read page 1 alone and offer what it holds, so a page without a limit is a long one.
  '/api/warehouse/warehouse_list': endpoint('anyone', { page: paging(100) }, ({ page: { limit, offset } }, { records }) => {
    const first = !offset
    const held = new Map(heldIn(records, ['wid']).map((each) => [each.wid, each.held]))
    const warehouses = records
      .find(Warehouses, { order: ['-ismain', 'id'], limit: first ? limit - 1 : limit, offset: first ? 0 : offset - 1 })
      .map((each) => ({
        ...each,
        w_type: WAREHOUSE_KINDS[each.ismain] ?? '',
        synchro_status: each.synchro_status ?? 0,
        supplier_id: records.company,
        waiting_counts: records.count(Counts, { status: DECISION.waits, wid: each.w_id }),
        ...(held.get(each.w_id) ?? NOTHING),
      }))
    return rows(first ? [allTogether(records), ...warehouses] : warehouses)
  }),

  '/api/warehouse/add_edit': writingOnce(
    'stock.write',
    ({ w_id }) => (w_id ? '修改仓库' : '新增仓库'),
    {
      w_id: id(),
      w_name: required(text('仓库名称', { max: 40 }), '仓库名称'),
      region_address: text('详细地址', { max: 200 }),
      ismain: oneOf(Object.keys(WAREHOUSE_KINDS), '仓库类型'),
      is_synchro: text(),
      region: ids('所在地区'),
    },
    ({ w_id, w_name, region_address, region, ...sent }, { records }) => {
      const ismain = Number(sent.ismain)
      const main = records.first(Warehouses, { ismain: MAIN_WAREHOUSE })
      if (records.first(Warehouses, { w_name, id: { not: w_id } })) refuse('仓库名称已存在')
      if (region.some((each) => !regionText(each))) refuse('所在地区不正确')
      if (main?.w_id === w_id && ismain !== MAIN_WAREHOUSE) refuse(ONE_MAIN)

      const synchro_status = !w_id && sent.is_synchro === '1' ? 1 : 0
      const fields = { w_name, ismain, region: region.join(), region_name: regionText(...region), region_address }
      const saved = records.save(Warehouses, w_id, fields, { contact: '', phone: '', synchro_status })
      // Goods that arrive without a warehouse go to the main one, so there is only one.
      const takesOver = ismain === MAIN_WAREHOUSE && main?.w_id !== saved.w_id
      if (takesOver && main) records.change(Warehouses, main.w_id, { ismain: 0 })
      if (takesOver || synchro_status) listCatalogue(records, saved.w_id)
      return done(w_id ? '修改成功' : '添加成功', 0, { w_id: saved.w_id })
    },
  ),

  '/api/warehouse/remove': writing('stock.write', '删除仓库', { w_id: id() }, ({ w_id: wid }, { records, about }) => {
    const { w_name, ismain } = records.need(Warehouses, wid)
    const stock = records.find(StockRows, { where: { wid } })
    if (stock.some((row) => row.goods_number > 0)) refuse(STILL_STOCKED)
    if (ismain === MAIN_WAREHOUSE) refuse(ONE_MAIN)
    const held = stock.filter((row) => row.reviewed_number).slice(0, 3)
    const names = held.map((row) => namesOf(records, held).goods(row).goods_name)
    const waiting = [...awaitedIn(records, wid), ...(held.length ? [`占用“${names.join('”“')}”的单据`] : [])]
    if (waiting.length) refuse(`该仓库还有没处理完的${waiting.join('、')}，处理完才能删除`)
    records.removeAll(StockRows, { wid })
    records.removeAll(GoodsLots, { wid })
    records.remove(Warehouses, wid)
    about(w_name)
    return done('删除成功', 0)
  }),

  /** What there is most of comes first; with `wid` 0, of all warehouses. */
  '/api/warehouse/w_goods_list': endpoint(
    'stock.read',
    { page: paging(20), wid: id(), goods_name: text() },
    ({ page, wid, goods_name }, call) => {
      const { records } = call
      // The row of a specification that was removed stays behind, empty.
      const where = { wid: wid || undefined, goods_attr: among(Variants, 'id', {}) }
      const stock = goods_name
        ? findStock(call, { goods_name, wid, deleted: 'too' }, page, 'stock.goods_number DESC, stock.id').map(({ row }) => row)
        : records.find(StockRows, { where, order: ['-goods_number', 'id'], ...page })
      const { goods, warehouse } = namesOf(records, stock)
      return rows(
        stock.map((row) => {
          const { id, wid, goods_number, reviewed_number } = row
          return { id, ...goods(row), wid, w_name: warehouse(wid), goods_number, reviewed_number }
        }),
      )
    },
  ),

  /** Moves goods at once, without a document to review. */
  '/api/warehouse/turn': writingOnce(
    'stock.write',
    '转移库存',
    { id: id(), to_wid: id(), to_number: text('转移数量'), lot_number: text('批号') },
    (sent, call) => {
      const row = call.records.need(StockRows, sent.id, '请选择要转移的商品')
      const { w_id: to_wid } = call.records.need(Warehouses, sent.to_wid || refuse('请选择转入仓库'))
      const quantity = quantityOf(sent.to_number, '转移数量')
      if (sent.lot_number) batchWith(call.records, row, sent.lot_number, quantity)
      const sn = nextNumber(call.records, 'ZY')
      transferStock(call, { kind: 'transfer', id: 0, sn }, { stock_id: row.id, to_wid, quantity, lot_number: sent.lot_number })
      call.about(sn)
      return done('转移成功', 0)
    },
  ),
}
