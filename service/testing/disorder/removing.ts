// Warehouses and goods that come and go while documents name them. The firm's first ones stay.
import { stockRowOf } from '@/service/books/stock'
import { GoodsItems, Variants } from '@/service/books/tables/goods'
import { StockRows, type StoredStock, Warehouses } from '@/service/books/tables/stock'
import type { Where } from '@/service/core/store'
import type { Firm, Steps } from './firm'

export function removing({ records, clerk, warehouses, rows, pick, must }: Firm): Steps {
  const first = rows[0]!
  const [lastWarehouse, lastGoods] = [records.first(Warehouses)!.w_id, records.first(GoodsItems)!.goods_id]
  const laterGoods = (is_delete: number) =>
    pick(...records.find(GoodsItems, { where: { id: { above: lastGoods }, is_delete }, limit: 2 }))?.goods_id ?? 0
  let made = 0

  /** The other steps also choose the two newest rows, even when those have gone. */
  function offer(row: StoredStock) {
    if (++made > 2) rows.splice(1, 1)
    rows.unshift(row)
  }
  function clear(where: Where<typeof StockRows>) {
    for (const { id, goods_number } of records.find(StockRows, { where: { ...where, goods_number: { above: 0 } } }))
      must('warehouse/picking_add', { picking_id: clerk.user_id, goods_list: `${id}_${goods_number}__` })
  }

  return {
    'a warehouse is opened and stocked'() {
      must('warehouse/add_edit', { w_name: `临时仓${made}`, ismain: 0 })
      const wid = records.first(Warehouses)!.w_id
      must('warehouse/turn', { id: first.id, to_wid: wid, to_number: 2 })
      warehouses[3] = wid
      offer(stockRowOf(records, { ...first, wid }))
    },
    'a warehouse is cleared and deleted'() {
      const wid = pick(...records.find(Warehouses, { where: { id: { above: lastWarehouse } }, limit: 3 }))?.w_id ?? 0
      clear({ wid })
      must('warehouse/remove', { w_id: wid })
    },

    'goods are added'() {
      must('goods/add_edit_goods', { goods_name: `新货${made}`, unit: '个', shop_price: '20', in_price: '10', is_on_sale: 1 })
      const { goods_id: gid, goods_attr_id: goods_attr } = records.first(Variants)!
      offer(stockRowOf(records, { wid: first.wid, gid, goods_attr }))
    },
    'goods/update_goods': () => ({ goods_id: laterGoods(0), is_delete: '1' }),
    'goods/restore_goods': () => ({ goods_id: laterGoods(1) }),
    'goods are cleared and deleted for good'() {
      const gid = laterGoods(1)
      clear({ gid })
      must('goods/drop_goods', { goods_id: gid })
    },
  }
}
