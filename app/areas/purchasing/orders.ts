// What every screen that shows purchase orders says of them, and can do with them.
import { dotted } from '@/app/controls/card/facts'
import type { ShownGoods } from '@/app/controls/card/FoldedGoods.vue'
import { navigateTo } from '@/app/platform/page-stack'
import { askService } from '@/app/shell/request'
import { discountText, money } from '@/contract/money'
import type { PurchaseListLine, PurchaseListRow } from '@/contract/purchasing'

/** Opens one of the pages about an order. */
export const openOrder = (path: string, order_information_index: number | string) => navigateTo(path, { order_information_index })

export const shownGoods = (line: PurchaseListLine): ShownGoods => ({
  name: line.goods_name,
  picture: line.goods_thumb,
  line: dotted(
    line.goods_attr && `规格 ${line.goods_attr}`,
    line.goods_lot_number && `批号 ${line.goods_lot_number}`,
    line.unit_ratio === 1 ? line.unit : `${line.unit}（×${line.unit_ratio}）`,
    discountText(line.zekou_price),
    !!line.is_gift && '赠品不计费',
  ),
  price: line.is_gift ? 0 : line.shop_price,
  quantity: line.number,
})

export const withAmount = (line: PurchaseListLine): ShownGoods => ({ ...shownGoods(line), remark: `金额 ${money(line.total_price)}` })

/** Goods that arrive once more at the price for which finance refused them would be refused again. */
export const refusedBefore = ({ taken_back, more }: Pick<PurchaseListRow, 'taken_back' | 'more'>) =>
  taken_back ? `上次${more}。单价或数量有错的，请先“重置采购单”改正` : ''

/** An order that finance has decided on is changed only after finance has agreed to reset it. */
export const resetting = (id: number, title = '重置采购单') => ({
  question: { title, content: '财务同意后，可以修改或删除这张采购单，改好后重新审核', input: '请输入重置原因' },
  send: (refuse_note: string) => askService('/api/supplier_purchase/confirm_refuse', { id, refuse_note }),
})
