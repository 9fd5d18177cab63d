/*
 * Makes a complete goods record out of the few fields a caller has, and stores it with its first
 * variant. The defaults come from a function, so each item gets its own arrays and the time of its
 * own creation.
 */
import { GOODS_TYPES } from '@/contract/goods'
import { type Goods, GoodsItems } from '../books/tables/goods'
import { clock } from '../core/clock'
import type { Records } from '../core/store'
import { addVariant } from './specifications'

/** What a new item has where the request says nothing. */
export const freshGoods = (): Omit<Goods, 'goods_id' | 'goods_name'> => ({
  goods_sn: '',
  brand_id: 0,
  cat_id: 0,
  supplier_cat_id: [],
  suppliers_id: 0,
  goods_thumb: '',
  unit: '个',
  unit_list: [],
  shop_price: 0,
  in_price: 0,
  market_price: 0,
  grade_prices: [],
  goods_weight: '',
  weight_unit: '千克',
  volume: '',
  volume_unit: 'm³',
  goods_number: 0,
  warn_number: 0,
  buymax: '',
  buymax_start_date: '',
  buymax_end_date: '',
  promote_start_date: '',
  promote_end_date: '',
  price_ladder: '',
  price_ladder_2: '',
  goods_type: GOODS_TYPES.none,
  is_on_sale: 0,
  is_delete: 0,
  is_snew: 0,
  is_sbest: 0,
  is_shot: 0,
  is_promote: 0,
  is_alone_sale: 1,
  is_shipping: 0,
  is_warranty: 0,
  is_real: 1,
  goods_nature: '1',
  goods_desc: '',
  keywords: '',
  seller_note: '',
  rank_integral: '',
  integral: 0,
  add_time: clock.now(),
})

/** A new goods item has a variant that carries its stock. */
export function addGoods(records: Records, given: Partial<Goods> & Pick<Goods, 'goods_name'>): Goods {
  // Given fields are spread last and win over the defaults, even a key that is present with
  // undefined. The variant comes second because it needs the goods_id that the store has just
  // assigned.
  const goods = records.add(GoodsItems, { ...freshGoods(), ...given })
  addVariant(records, goods.goods_id, '')
  return goods
}
