// What the buyer's and the seller's lists show alike.
import { dotted } from '@/app/controls/card/facts'
import { byDates, type DatesFilter } from '@/app/controls/filter-list/filters'
import type { ScmLine } from '@/contract/direct-purchasing'

export const readLine = (line: ScmLine) => ({
  name: line.goods_name,
  picture: line.goods_thumb,
  line: dotted(line.goods_attr_value && `规格 ${line.goods_attr_value}`, `单位 ${line.unit}`),
  price: line.shop_price,
  quantity: line.number,
})

export const orderedDates = (caption: string): DatesFilter => ({
  ...byDates('start_time', 'end_time', caption),
  disorder: ['开始日期不能大于结束日期！', '结束日期不能小于开始日期！'],
})
