// What the buyer's and the seller's lists show alike.
import { dotted } from '@/app/controls/card/facts'
import { byDates, type DatesFilter } from '@/app/controls/filter-list/filters'
import type { ScmLine, ScmOrder } from '@/contract/direct-purchasing'

export const readLine = (line: ScmLine) => ({
  name: line.goods_name,
  picture: line.goods_thumb,
  line: dotted(line.goods_attr_value && `规格 ${line.goods_attr_value}`, `单位 ${line.unit}`),
  price: line.shop_price,
  quantity: line.number,
})

/** What the buyer is asked before he takes back an order that the seller has agreed to. */
export const withdrawing = ({ suppliers_name, under_way }: ScmOrder) =>
  under_way ? `${suppliers_name}已经发了一部分。确定不要余下的商品吗？` : `${suppliers_name}已经同意，还没有发货。确定撤回这张订单吗？`

export const orderedDates = (caption: string): DatesFilter => ({
  ...byDates('start_time', 'end_time', caption),
  disorder: ['开始日期不能大于结束日期！', '结束日期不能小于开始日期！'],
})
