// What the keepers' list of counts and the review of finance share.
import type { Fact } from '@/app/controls/card/facts'
import { navigateTo } from '@/app/platform/page-stack'
import { askService } from '@/app/shell/request'
import { plainNumber } from '@/contract/money'
import type { StockTakingRecord } from '@/contract/warehouses'
import { paths } from '../paths'

/** A difference as keepers say it: "盘盈 3", "盘亏 0.5". */
export const surplusText = (difference: number) =>
  difference ? `${difference > 0 ? '盘盈' : '盘亏'} ${plainNumber(Math.abs(difference))}` : '相符'

export const surplusFact = ({ difference }: StockTakingRecord): Fact => ({
  text: surplusText(difference),
  tone: !!difference && (difference > 0 ? 'good' : 'bad'),
})

export const examine = ({ order_sn }: StockTakingRecord, audit_status: string) =>
  askService('/api/warehouse/examine_stock', { audit_status, order_sn })

/** The goods that documents held when somebody counted may be gone from the shelf, but not from the books. */
export const heldFact = ({ reviewed_number, unit }: StockTakingRecord): Fact =>
  !!reviewed_number && { text: `${plainNumber(reviewed_number)}${unit}，已离开货架的也应计入盘点数量`, tone: 'wait' }

/** Goods without a batch are of the one that was counted, and no surplus. */
export const batchFact = ({ lot_number, unbatched, unit }: StockTakingRecord): Fact =>
  lot_number + (unbatched ? `（含账上没有批号的${plainNumber(unbatched)}${unit}）` : '')

export const remove = ({ order_sn }: StockTakingRecord) => askService('/api/warehouse/del_stock', { order_sn })

export const edit = ({ id, wid }: StockTakingRecord) => navigateTo(paths.editCount, { order_information_index: id, warehouse_id: wid })
