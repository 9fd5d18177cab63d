// What the screens that show return bills have in common.
import { dotted } from '@/app/controls/card/facts'
import type { ShownGoods } from '@/app/controls/card/FoldedGoods.vue'
import { specificationText } from '@/contract/goods'
import { discountText, money, unitPrice } from '@/contract/money'
import { purchase_return_bill_status, type ReturnBillState, type ReturnedGoods } from '@/contract/purchase-returns'

/**
 * Tab label and empty-list text both come from the status table, so they cannot differ. `advice`
 * is joined directly to the end of that text.
 */
export const tabOf = (state: ReturnBillState, advice = '') => ({
  name: purchase_return_bill_status[state],
  given: { status: String(state) },
  footer: { empty: `没有${purchase_return_bill_status[state]}的退货单${advice}` },
})

/**
 * The labels 规格 and 批号 are added only when there is a value to follow them. The specification is
 * tested through `specificationText` but shown as stored, and `quantity` is the line's
 * `back_number`.
 */
export const shownGoods = (line: ReturnedGoods): ShownGoods => ({
  name: line.goods_name,
  picture: line.goods_thumb,
  line: dotted(
    specificationText(line.goods_attr_value) && `规格 ${line.goods_attr_value}`,
    line.goods_lot_number && `批号 ${line.goods_lot_number}`,
    line.unit,
    discountText(line.zekou_price),
  ),
  remark: dotted(`采购价格${unitPrice(line.shop_price)}`, `商品总价${money(line.total_price)}`),
  quantity: line.back_number,
})
