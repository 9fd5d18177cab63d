// How a repair order reads on its card and on its details.
import { dotted } from '@/app/controls/card/facts'
import type { ShownGoods } from '@/app/controls/card/FoldedGoods.vue'
import { nameIn } from '@/app/controls/form/choices'
import { lotLackText } from '@/contract/goods'
import { discountText, toFen } from '@/contract/money'
import { REPAIR_CASH_TYPES, type RepairOrderLine, type RepairOrderRow } from '@/contract/repairs'
import { CASH_TYPE, isSold } from '@/contract/sales-orders'

export const TOGGLE = ['展开更多', '收起更多'] as const

/** How it is paid; one that was owed and has been collected since says so. */
export const paymentOf = ({ cash_type, order_status, arrears_price }: RepairOrderRow) =>
  cash_type === CASH_TYPE.owed && isSold(order_status) && !toFen(arrears_price) ? '已收款' : nameIn(REPAIR_CASH_TYPES, cash_type)

export const sizeOf = ({ goods_attr, unit }: RepairOrderLine) =>
  [goods_attr, !goods_attr.endsWith(`/${unit}`) && unit].filter(Boolean).join('/')

export const shownPart = (line: RepairOrderLine): ShownGoods => ({
  name: line.goods_name,
  picture: line.goods_thumb,
  line: dotted(sizeOf(line), discountText(line.zekou), line.goods_lot_number && `批号 ${line.goods_lot_number}`, line.w_name),
  price: line.shop_price,
  quantity: line.goods_number,
  remark: lotLackText(line),
  waits: true,
})
