import { WAREHOUSE_KINDS } from '@/contract/warehouses'
import { endpoint, rows } from '../core/endpoints'
import { paging } from '../core/paging'
import type { Records } from '../core/store'
import { StockRows, Warehouses } from './tables'

const held = (records: Records, wid?: number) => ({
  goods_types: records.variety(StockRows, 'gid', { wid, goods_number: { above: 0 } }),
  total_number: Number(records.sum(StockRows, 'goods_number', { wid }).toFixed(6)),
})

/** The first row of the list sums up all warehouses. It is no place of its own, and who chooses one passes it over. */
const allTogether = (records: Records) => ({
  w_id: 0,
  w_name: '全部仓库',
  w_type: '汇总',
  ismain: 0,
  region: '',
  region_name: '',
  region_address: '',
  ...held(records),
})

export default {
  // Most screens read page 1 alone and offer what it holds, so a page without a limit is a long one.
  '/api/warehouse/warehouse_list': endpoint('anyone', { page: paging(100) }, ({ page: { limit, offset } }, { records }) => {
    const first = !offset
    const warehouses = records
      .find(Warehouses, { order: ['-ismain', 'id'], limit: first ? limit - 1 : limit, offset: first ? 0 : offset - 1 })
      .map((each) => ({
        ...each,
        w_type: WAREHOUSE_KINDS[each.ismain] ?? '',
        synchro_status: 0,
        supplier_id: records.company,
        ...held(records, each.w_id),
      }))
    return rows(first ? [allTogether(records), ...warehouses] : warehouses)
  }),
}
