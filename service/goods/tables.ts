import { kind } from '../core/store'

/** A unit that holds `unit_ratio` base units; `unit_price` in fen. */
export interface Unit {
  unit_name: string
  unit_ratio: number
  unit_price: number
}

/** A catalogue item. Prices are whole fen and hold for every specification that has none of its own. */
export interface Goods {
  goods_id: number
  goods_name: string
  goods_sn: string
  brand_id: number
  cat_id: number
  /** ids of shop categories */
  supplier_cat_id: number[]
  suppliers_id: number
  goods_thumb: string
  unit: string
  unit_list: Unit[]
  shop_price: number
  in_price: number
  market_price: number
  /** for customers of grade 1 to 9; 0 where a grade has no price of its own */
  grade_prices: number[]
  goods_weight: string
  weight_unit: string
  volume: string
  volume_unit: string
  /** the figure kept by hand; the real stock stands in the stock rows */
  goods_number: number
  warn_number: number
  /** 0 none, 8 model, 14 colour */
  goods_type: number
  is_on_sale: number
  is_delete: number
  is_snew: number
  is_sbest: number
  is_shot: number
  is_promote: number
  is_real: number
  goods_nature: string
  goods_desc: string
  keywords: string
  seller_note: string
  add_time: string
  /** whatever else the goods form stores */
  more: Record<string, string>
}

export const GoodsItems = kind<Goods>('goods', {
  id: 'goods_id',
  columns: {
    goods_name: 'text',
    goods_sn: 'text',
    brand_id: 'whole',
    cat_id: 'whole',
    suppliers_id: 'whole',
    is_on_sale: 'whole',
    is_delete: 'whole',
    is_snew: 'whole',
    is_sbest: 'whole',
    is_shot: 'whole',
    is_promote: 'whole',
    goods_nature: 'text',
  },
  indexes: [['is_delete'], ['cat_id'], ['brand_id'], ['goods_sn']],
})

/** One specification of a goods item; every item has at least one. Its id is what lines carry as `goods_attr`. */
export interface Variant {
  goods_attr_id: number
  goods_id: number
  /** such as "10kg/袋"; empty for an item without specifications */
  attr_value: string
  /** barcode */
  merchant_number: string
  product_sn: string
  /** in fen; 0 takes the price of the goods */
  shop_price: number
  in_price: number
  market_price: number
  unit_list: Unit[]
  warn_number: number
  is_on_sale: number
  sort: number
}

export const Variants = kind<Variant>('variants', {
  id: 'goods_attr_id',
  columns: { goods_id: 'whole', merchant_number: 'text', product_sn: 'text' },
  indexes: [['goods_id'], ['merchant_number'], ['product_sn']],
})

export interface Brand {
  brand_id: number
  brand_name: string
  brand_logo: string
  sort: number
}
export const Brands = kind<Brand>('brands', { id: 'brand_id', columns: { brand_name: 'text', sort: 'whole' } })

export interface GoodsCategory {
  cat_id: number
  cat_name: string
  /** 0 at the top */
  parent_id: number
  sort: number
}
export const GoodsCategories = kind<GoodsCategory>('goods_categories', {
  id: 'cat_id',
  columns: { cat_name: 'text', parent_id: 'whole', sort: 'whole' },
  indexes: [['parent_id']],
})
