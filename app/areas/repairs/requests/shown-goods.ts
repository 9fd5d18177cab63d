/*
 * Turns a line of goods to repair into what a goods card shows, labelling the specification only
 * if there is one.
 */
import type { ShownGoods } from '@/app/controls/card/FoldedGoods.vue'
import type { GoodsToRepair } from '@/contract/repairs'

export const shownGoods = (line: GoodsToRepair): ShownGoods => ({
  name: line.goods_name,
  picture: line.goods_thumb,
  line: line.goods_attr && `规格：${line.goods_attr}`,
  price: line.back_goods_price,
  quantity: line.back_goods_number,
})
