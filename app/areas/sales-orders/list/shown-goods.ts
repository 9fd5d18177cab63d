import { dotted } from '@/app/controls/card/facts'
import type { ShownGoods } from '@/app/controls/card/FoldedGoods.vue'
import { DECISION } from '@/contract/books'
import { lotLackText, specificationText } from '@/contract/goods'
import { discountText, plainNumber } from '@/contract/money'
import type { OrderGoodsLine } from '@/contract/sales-orders'
import { comesBack } from './orders'

function returned(line: OrderGoodsLine) {
  if (comesBack(line)) return `退货待处理 ${plainNumber(line.returning)}`
  if (line.back_number) return `已退 ${plainNumber(line.back_number)}`
  return Number(line.is_back) === DECISION.refused ? '退货已拒绝' : ''
}

/** How a goods line of an order reads on its card and on its details. */
export function shownGoods(line: OrderGoodsLine): ShownGoods {
  const { goods_attr, unit, zekou, isgift, note, goods_lot_number, w_name } = line
  return {
    name: line.goods_name,
    picture: line.goods_thumb,
    line: dotted(
      specificationText(goods_attr),
      !goods_attr?.includes(unit) && unit,
      !!isgift && '赠品',
      discountText(zekou),
      goods_lot_number && `批号 ${goods_lot_number}`,
      w_name,
      note,
    ),
    price: line.shop_price,
    quantity: line.goods_number,
    remark: lotLackText(line) || returned(line),
    waits: !!line.lot_lacks || comesBack(line),
  }
}
