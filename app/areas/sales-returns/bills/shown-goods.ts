import { dotted } from '@/app/controls/card/facts'
import type { ShownGoods } from '@/app/controls/card/FoldedGoods.vue'
import { specificationText } from '@/contract/goods'
import { discountText } from '@/contract/money'
import type { BillGoods } from '@/contract/sales-returns'

/** How a goods line of a bill reads on its card. */
export const shownGoods = (line: BillGoods): ShownGoods => ({
  name: line.goods_name,
  picture: line.goods_thumb,
  line: dotted(
    specificationText(line.goods_attr) && `规格：${line.goods_attr}`,
    (Number(line.product_ratio) > 1 || !line.goods_attr?.includes(line.unit)) && line.unit,
    discountText(line.zekou),
  ),
  price: line.shop_price,
  quantity: line.goods_number,
})
