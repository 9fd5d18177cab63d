// The goods form holds exactly what its save sends.
import { GRADE_PRICE_KEYS } from '@/contract/goods'
import { readList, writeList } from '@/contract/underscore-list'

/**
 * The start values also define the form's type, so each field needs one here. Flags are the texts
 * '0' and '1'. The casts on the ids of brand, category and supplier let them hold a number later,
 * although they start as empty text.
 */
const NEW_GOODS = {
  goods_id: '',
  goods_name: '',
  brand_id: '' as string | number,
  goods_sn: '',
  is_snew: '0',
  is_sbest: '0',
  is_shot: '0',
  is_on_sale: '1',
  shop_price: '',
  in_price: '',
  price_one: '',
  price_two: '',
  price_three: '',
  price_four: '',
  price_five: '',
  price_six: '',
  price_seven: '',
  price_eight: '',
  price_nine: '',
  market_price: '',
  unit: '',
  goods_weight: '',
  weight_unit: '千克',
  is_alone_sale: '1',
  is_shipping: '0',
  goods_number: '',
  warn_number: '',
  buymax: '',
  buymax_start_date: '',
  buymax_end_date: '',
  goods_type: 0,
  rank_integral: '',
  supplier_cat_id: '',
  goods_desc: '',
  is_warranty: '0',
  seller_note: '',
  volume: '',
  volume_unit: 'm³',
  cat_id: '' as string | number,
  suppliers_id: '' as string | number,
  price_ladder: '',
  price_ladder_2: '',
  promote_start_date: '',
  promote_end_date: '',
  goods_thumb: '',
}

/**
 * Follows the start values, so a field added there is known here at once.
 */
export type GoodsForm = typeof NEW_GOODS
/** The fields that hold text. */
export type TextField = { [K in keyof GoodsForm]: GoodsForm[K] extends string ? K : never }[keyof GoodsForm]

/** For the form's `together`. */
export const GOODS_VALUES = [
  ['goods_weight', 'weight_unit'],
  ['volume', 'volume_unit'],
  ...['in_price', 'shop_price', 'market_price', ...GRADE_PRICE_KEYS].map((price) => [price, 'unit']),
]

/**
 * A shallow copy is enough, since the values are plain texts and numbers; editing one form leaves
 * the next one's start values alone.
 */
export const newGoods = (): GoodsForm => ({ ...NEW_GOODS })

/** A price that holds from a quantity on. */
interface LadderStep {
  number: string
  price: string
}

/**
 * Turns stored text into editable rows; a missing part becomes empty text, and a text that yields
 * no list gives no rows.
 */
export const readLadder = (text: string): LadderStep[] => (readList(text, 2) ?? []).map(([number = '', price = '']) => ({ number, price }))

/**
 * Drops rows where both fields are empty but keeps half-filled ones: 12 and 18.5 beside an empty
 * row are written as `12_18.5`.
 */
export const writeLadder = (steps: readonly LadderStep[]) =>
  writeList(steps.filter(({ number, price }) => number || price).map(({ number, price }) => [number, price]))
