// The documents of the warehouses.
import { StockIns } from '@/service/repairs/tables'
import { Counts, StockDocuments, type StockLine, StockLines } from '@/service/warehouses/documents/tables'
import type { Firm, Steps } from './firm'

export function keeping(firm: Firm): Steps {
  const { warehouses, rows, pick, some, lines, quantity, price, batchNumber } = firm
  const line = (of: StockLine['kind'], fits: (line: StockLine) => unknown = () => true) =>
    some(StockLines, (each) => each.kind === of && fits(each))
  const waits = ({ status }: { status: number }) => !status
  const stockIn = () => some(StockIns, ({ audit_status }) => !audit_status).order_sn
  const anyBatch = (row: Firm['rows'][number]) => pick('', '', batchNumber(row))
  function laterBatch(kind: StockLine['kind']) {
    const { id, stock_id } = line(kind, ({ lot_number, is_back }) => !lot_number && !is_back)
    return { id, log_list: `${batchNumber(rows.find((row) => row.id === stock_id) ?? rows[0]!)}_1` }
  }

  return {
    'warehouse/add_stock': () => ({ goods_list: lines(() => [pick(...rows).id, pick(quantity(), 0, 20, 30.5), '', pick(price(), '')]) }),
    'warehouse/edit_stock': () => ({ id: some(Counts, waits).id, check_number: pick(quantity(), 25) }),
    'warehouse/examine_stock': () => ({ order_sn: some(Counts, waits).order_sn, audit_status: pick('1', '1', '-1') }),
    'warehouse/del_stock': () => ({ order_sn: some(Counts).order_sn }),

    'warehouse/direct_add': () => ({
      goods_list: lines(() => {
        const { wid, gid, goods_attr } = pick(...rows)
        return [wid, gid, goods_attr, quantity(), '', '', '', pick('个', '箱'), price(), pick('', 'P1')]
      }),
    }),
    'warehouse/direct_audit': () => ({ id: line('warehousing', waits).id, audit_status: pick('1', '1', '1', '-1') }),

    'warehouse/turn': () => ({ id: pick(...rows).id, to_wid: pick(...warehouses), to_number: quantity() }),
    'warehouse/allot_add': () => ({
      goods_list: lines(() => {
        const row = pick(...rows)
        return [row.id, '', quantity(), pick(...warehouses), anyBatch(row), '']
      }),
    }),
    'warehouse/allot_audit': () => ({ id: line('transfer', waits).id }),
    'warehouse/allot_rollback': () => ({ order_sn: some(StockDocuments, ({ kind }) => kind === 'transfer').order_sn }),
    'warehouse/allot_del': () => ({ id: pick(0, line('transfer').id) }),
    'warehouse/allot_lot_add': () => laterBatch('transfer'),

    'warehouse/picking_add': () => ({
      picking_id: firm.clerk.user_id,
      goods_list: lines(() => {
        const row = pick(...rows)
        return [row.id, quantity(), '', anyBatch(row)]
      }),
    }),
    'warehouse/picking_back': () => ({ id: line('picking').id }),
    'warehouse/picking_del': () => ({ id: pick(0, line('picking').id) }),
    'warehouse/picking_lot_add': () => laterBatch('picking'),

    'repair/add_repair_instorage': () => {
      const { gid: goods_id, goods_attr, wid: w_id } = pick(...rows.slice(-3))
      const figures = { goods_number: quantity(), product_ratio: pick(1, 12), shop_price: 20, cost_price: pick(price(), '') }
      return { goods_list: [{ goods_id, goods_attr, w_id, ...figures }], audit_status: pick('0', '1'), order_sn: pick('', '', stockIn()) }
    },
    'repair/in_storage_audit': () => ({ order_sn: stockIn() }),
    'repair/del_repair_instorage': () => ({ order_sn: pick('', some(StockIns).order_sn) }),
  }
}
