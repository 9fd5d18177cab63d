import type { NamedGoods } from '@/contract/marketing'

/** Goods that a form holds, with the price that the chooser showed. */
export interface ChosenGoods extends NamedGoods {
  shop_price?: string
}

export const idsOf = (goods: ChosenGoods[]) => goods.map(({ goods_id }) => goods_id).join()
