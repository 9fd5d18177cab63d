// What the goods form and the service agree on.
import { addNumbers, plainNumber, readNumber } from './money'
import { cleanText } from './underscore-list'

export const WEIGHT_UNITS = ['千克', '克'] as const
export const VOLUME_UNITS = ['m³', 'dm³', 'cm³', 'L', 'mL'] as const

/** The kind of a goods item's specifications; the two kinds exclude each other. */
export const GOODS_TYPES = { none: 0, model: 8, colour: 14 } as const

/** Request and record keys of the prices for customers of one to nine stars. */
export const GRADE_PRICE_KEYS = [
  'price_one',
  'price_two',
  'price_three',
  'price_four',
  'price_five',
  'price_six',
  'price_seven',
  'price_eight',
  'price_nine',
] as const
export type GradePriceKey = (typeof GRADE_PRICE_KEYS)[number]

/**
 * The price of each grade: its rate times the retail price, with two decimals. A grade without a rate, or any grade while
 * the retail price is no number, has none.
 */
export function gradePrices(retail: unknown, rates: readonly unknown[]): string[] {
  const price = readNumber(retail)
  return rates.map((each) => {
    const rate = readNumber(each)
    return price === undefined || rate === undefined ? '' : (rate * price).toFixed(2)
  })
}

/** What is stored of a goods item as pages show it. Flags are 1 and 0. */
export interface GoodsBase {
  goods_id: number
  goods_name: string
  goods_sn: string
  goods_thumb: string
  brand_id: number
  cat_id: number
  suppliers_id: number
  unit: string
  /** the figure kept by hand; the real stock stands in the stock rows */
  goods_number: number
  warn_number: number
  goods_weight: string
  weight_unit: string
  volume: string
  volume_unit: string
  buymax: string
  buymax_start_date: string
  buymax_end_date: string
  promote_start_date: string
  promote_end_date: string
  /** "quantity_price,..." */
  price_ladder: string
  price_ladder_2: string
  /** one of `GOODS_TYPES`: 0 none, 8 model, 14 colour */
  goods_type: number
  is_on_sale: number
  /** 1 in the recycle bin, 2 deleted for good */
  is_delete: number
  is_snew: number
  is_sbest: number
  is_shot: number
  is_promote: number
  is_alone_sale: number
  is_shipping: number
  is_warranty: number
  is_real: number
  goods_nature: string
  goods_desc: string
  keywords: string
  seller_note: string
  /** points: the goods' own figure, and what buying it earns */
  rank_integral: string
  integral: number
  add_time: string
}

/** A goods item as lists and pages get it: amounts as yuan texts, flags as 1 and 0. */
export interface GoodsRecord extends GoodsBase, Record<GradePriceKey, string> {
  /** the same as `goods_id` */
  id: number
  /** ids of shop categories, joined by "," */
  supplier_cat_id: string
  /** the base unit first */
  unit_list: UnitRow[]
  shop_price: string
  in_price: string
  market_price: string
  /** the stock of all warehouses */
  w_number: number
}

/** A specification with its product; `product_id` is 0 as long as it has none. Empty prices are those of the goods. */
export interface Product {
  product_id: number
  goods_id: number
  goods_attr_id: number
  /** the specification's text */
  goods_attr: string
  product_sn: string
  merchant_number: string
  /** kept by hand, and what lies in all warehouses */
  product_number: string
  product_w_number: number
  in_price: string
  shop_price: string
  cost_price: string
  /** member prices by grade as "rate_price,..."; null while there are none */
  vip_price: string | null
  /** 0 comes first */
  sort: string | number
  is_on_sale: number
}

/** A unit in which goods are sold; the base unit has the ratio 1. */
export interface UnitRow {
  unit_name: string
  unit_ratio: string
  unit_price: string
}

/** The stock of one specification in one warehouse, from which forms make their goods lines. */
export interface StockRow {
  /** what a line carries as its stock row */
  id: number
  gid: number
  wid: number
  w_name: string
  /** specification id and text */
  goods_attr: number
  attr_value: string
  /** 0 as long as the specification has no product of its own */
  product_id: number
  goods_name: string
  goods_sn: string
  goods_thumb: string
  unit: string
  unit_list: UnitRow[]
  shop_price: string
  last_price: string
  /** what one came in at last; empty where none ever did */
  came_at: string
  /** what the customer who was asked about paid the last time; empty where they never bought the goods */
  last_sale_price: string
  in_price: string
  cost_price: string
  goods_number: number
  /** held by documents that wait for review or shipping */
  reviewed_number: number
  /** changes with whatever comes or goes, also where there are as many again */
  moved: number
  is_on_sale: number
}

/**
 * The shelf of a stored line that takes goods out: what lies there, what documents hold of it, how many of those this line holds itself, and
 * of which batch.
 */
export interface Shelf extends Pick<StockRow, 'goods_number' | 'reviewed_number'> {
  own_number: number
  own_lot: string
}

/** A batch is its number. Lists travel as texts, which change some signs of it. */
export const isSameBatch = (one: string, other: string) => cleanText(one) === cleanText(other)
/** Goods whose batch nobody has named yet stand under the number of the purchase, entry or repair that brought them: makers write alike ones. */
export const lacksBatch = (number: string) => /^(CG|CP|WR)\d{8}-\d{4,}$/.test(number)

/** What whoever ships reads where the batch that a line names has less than the line. */
export const lotLackText = (line: { goods_lot_number: string; goods_number: number; lot_lacks: number }) =>
  line.lot_lacks
    ? `批号${line.goods_lot_number}只剩${plainNumber(addNumbers(line.goods_number, -line.lot_lacks))}，其余${plainNumber(line.lot_lacks)}会从其他批号发出`
    : ''

/** The specification of a document's line. Goods without one may have the word "null" there. */
export const specificationText = (text: string) => (text === 'null' ? '' : text)
