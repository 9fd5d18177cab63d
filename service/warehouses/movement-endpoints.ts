// The movement log: every stock-in and stock-out, whatever document caused it.
import { yuan } from '@/contract/money'
import { MOVEMENT_NAMES, REMOVED_WAREHOUSE, type StockMovementRow } from '@/contract/warehouses'
import { GoodsItems, Variants } from '../books/tables/goods'
import { type StockMovement, StockMovements, Warehouses } from '../books/tables/stock'
import { days, endpoint, found, nothing, rows } from '../core/endpoints'
import { day, id, oneOf, text, whole } from '../core/fields'
import { paging, pagingOrAll, type Slice } from '../core/paging'
import { among, type Records } from '../core/store'
import { awaitedOrders } from '../purchasing/rows'

const [IN, OUT] = [{ above: 0 }, { below: 0 }]
const PAGE = 20
/** The log may be asked for without a page; more than this is a search that wants a filter. */
const MOST = 1000

function movementRows(records: Records, movements: StockMovement[]): StockMovementRow[] {
  const named = (field: 'gid' | 'goods_attr' | 'wid') => ({ where: { id: movements.map((move) => move[field]) } })
  const goods = new Map(records.find(GoodsItems, named('gid')).map((each) => [each.goods_id, each]))
  const variants = new Map(records.find(Variants, named('goods_attr')).map((each) => [each.goods_attr_id, each.attr_value]))
  const warehouses = new Map(records.find(Warehouses, named('wid')).map((each) => [each.w_id, each.w_name]))
  return movements.map((move) => {
    const { goods_name = '', goods_sn = '', unit = '' } = goods.get(move.gid) ?? {}
    const comes = move.quantity > 0
    return {
      id: move.id,
      type: move.bill_type,
      type_name: MOVEMENT_NAMES[move.bill_type] + (move.undoes ? '（撤回）' : ''),
      order_sn: move.bill_sn,
      goods_name,
      goods_sn,
      goods_attr: variants.get(move.goods_attr) ?? '',
      unit,
      w_name: warehouses.get(move.wid) ?? REMOVED_WAREHOUSE,
      add_time: move.add_time,
      goods_number: move.balance,
      admin_name: move.user_name,
      inStorage_number: comes ? move.quantity : 0,
      shop_price: comes ? yuan(move.price) : '',
      // Goods that come from nobody were brought in by whoever booked them.
      user_man: comes ? move.party_name || move.user_name : '',
      storage_number: comes ? 0 : -move.quantity,
      storage_price: comes ? '' : yuan(move.price),
      user_name: comes ? '' : move.party_name,
    }
  })
}

const oneRecord = (quantity: typeof IN | typeof OUT) =>
  endpoint('stock.read', { id: id() }, (sent, { records }) => {
    const [row] = movementRows(records, records.find(StockMovements, { where: { id: sent.id, quantity } }))
    return row ? found(row) : nothing('没有找到这条记录')
  })

/** What came into a stock row, or with `OUT` what left it, the newest first. */
const recordsOfRow = (records: Records, stock_id: number, page: Slice, quantity: typeof IN | typeof OUT = IN) =>
  rows(movementRows(records, records.find(StockMovements, { where: { stock_id, quantity }, ...page })))

const rowFields = { page: paging(PAGE), swg_id: id(), goods_name: text() }

export default {
  '/api/warehouse/all_log': endpoint(
    'stock.read',
    {
      goods_attr: text(),
      goods_name: text(),
      start_time: day('开始时间'),
      end_time: day('结束时间'),
      goods_sn: text(),
      wid: id(),
      in_out: oneOf(['1', '2'], '出入库方向'),
      type: whole(),
      page: pagingOrAll(PAGE),
    },
    ({ goods_attr, goods_name, goods_sn, start_time, end_time, wid, in_out, type, page }, { records }) => {
      // A specification may have a number of its own.
      const numbered = [
        { gid: among(GoodsItems, 'id', { goods_sn: { has: goods_sn } }) },
        { goods_attr: among(Variants, 'id', { product_sn: { has: goods_sn } }) },
      ]
      const movements = records.find(StockMovements, {
        where: {
          quantity: in_out === '1' ? IN : OUT,
          bill_type: type || undefined,
          wid: wid || undefined,
          add_time: days(start_time, end_time),
          gid: goods_name ? among(GoodsItems, 'id', { goods_name: { has: goods_name } }) : undefined,
          goods_attr: goods_attr ? among(Variants, 'id', { attr_value: { has: goods_attr } }) : undefined,
          any: goods_sn ? numbered : undefined,
        },
        order: ['-add_time', '-id'],
        ...(page ?? { limit: MOST }),
      })
      return rows(movementRows(records, movements))
    },
  ),

  '/api/warehouse/detail': oneRecord(IN),
  '/api/warehouse/out_detail': oneRecord(OUT),

  // Without a stock row it lists what is yet to come in: the purchase orders that wait for their goods.
  '/api/warehouse/search_list': endpoint('stock.read', rowFields, ({ swg_id, goods_name, page }, call) =>
    swg_id ? recordsOfRow(call.records, swg_id, page) : rows(awaitedOrders(call, goods_name, page)),
  ),
  '/api/warehouse/search_out_list': endpoint('stock.read', rowFields, ({ swg_id, page }, { records }) =>
    recordsOfRow(records, swg_id, page, OUT),
  ),
}
