/*
 * Renames an invoiced line's fields to those the folded goods card expects, leaving the values
 * unchanged.
 */
import type { ShownGoods } from '@/app/controls/card/FoldedGoods.vue'
import type { InvoicedLine } from '@/contract/invoices'

export const soldGoods = (line: InvoicedLine): ShownGoods => ({
  name: line.goods_name,
  picture: line.goods_thumb,
  line: line.goods_attr,
  price: line.shop_price,
  quantity: line.goods_number,
})
