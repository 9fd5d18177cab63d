import { kind } from '../core/store'

/** A picture of a goods item's album, or of one of its specifications. */
export interface GoodsImage {
  img_id: number
  goods_id: number
  /** 0 for the goods' own pictures, the first of which is its `goods_thumb` */
  goods_attr_id: number
  img_original: string
}
export const GoodsImages = kind<GoodsImage>('goods_images')({
  id: 'img_id',
  columns: { goods_id: 'whole', goods_attr_id: 'whole' },
  indexes: [['goods_id', 'goods_attr_id']],
})

export interface Brand {
  brand_id: number
  brand_name: string
  brand_logo: string
  sort: number
}
export const Brands = kind<Brand>('brands')({
  id: 'brand_id',
  label: '品牌',
  named: 'brand_name',
  columns: { brand_name: 'text', sort: 'whole' },
})

export interface GoodsCategory {
  cat_id: number
  cat_name: string
  /** 0 at the top */
  parent_id: number
  sort: number
}
export const GoodsCategories = kind<GoodsCategory>('goods_categories')({
  id: 'cat_id',
  columns: { cat_name: 'text', parent_id: 'whole', sort: 'whole' },
  indexes: [['parent_id']],
})

/** A category of the company's own web shop; there are two levels. */
export interface ShopCategory {
  cat_id: number
  cat_name: string
  parent_id: number
  sort: number
  is_show: number
  logo_url: string
  note: string
}
export const ShopCategories = kind<ShopCategory>('shop_categories')({
  id: 'cat_id',
  label: '分类',
  named: 'cat_name',
  columns: { parent_id: 'whole', sort: 'whole' },
  indexes: [['parent_id', 'sort']],
})

/** What a customer paid the last time for a specification, in fen per base unit. */
export interface CustomerPrice {
  id: number
  customer_id: number
  goods_attr: number
  price: number
}
export const CustomerPrices = kind<CustomerPrice>('customer_prices')({
  columns: { customer_id: 'whole', goods_attr: 'whole' },
  indexes: [['customer_id', 'goods_attr']],
})
