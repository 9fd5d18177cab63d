import { kind } from '../core/store'

export interface CustomerCategory {
  cat_id: number
  cat_name: string
  /** 0 at the top; there are three levels */
  parent_id: number
}
export const CustomerCategories = kind<CustomerCategory>('customer_categories')({
  id: 'cat_id',
  label: '客户分类',
  named: 'cat_name',
  columns: { parent_id: 'whole' },
  indexes: [['parent_id']],
})

/** Which customers stand in which category, so that a category's customers come from an index; `cat_id` 0 is 未分类. */
export interface CategoryPlace {
  id: number
  cat_id: number
  customer_id: number
}
export const CategoryPlaces = kind<CategoryPlace>('customer_category_places')({
  columns: { cat_id: 'whole', customer_id: 'whole' },
  indexes: [['cat_id', 'customer_id'], ['customer_id']],
})

/** One of the nine star grades. */
export interface CustomerGrade {
  c_rank_id: number
  /** 1 to 9 */
  rank: number
  rank_name: string
  /** factor on the retail price, as typed; empty for none */
  price_rate: string
}
export const CustomerGrades = kind<CustomerGrade>('customer_grades')({
  id: 'c_rank_id',
  label: '客户等级',
  columns: { rank: 'whole' },
  indexes: [['rank']],
})

/** The two ratios that hold for all goods, as typed; empty for none. */
export interface PriceRate {
  rate_id: number
  /** retail price : purchase price */
  shop_in_rate: string
  /** market price : retail price */
  market_shop_rate: string
}
export const PriceRates = kind<PriceRate>('price_rates')({ id: 'rate_id' })

/** A staff member's note on a visit to a customer. */
export interface FollowUp {
  id: number
  customer_id: number
  user_id: number
  /** 10 is a visit */
  type: string
  content: string
  img: string[]
  address: string
  lng: number
  lat: number
  create_time: string
}
export const FollowUps = kind<FollowUp>('follow_ups')({
  columns: { customer_id: 'whole', user_id: 'whole', create_time: 'text' },
  indexes: [['customer_id'], ['user_id', 'create_time']],
})

/** A look at goods in the web shop. */
export interface BrowseRecord {
  id: number
  /** the shop member, and the customer that the member belongs to, 0 for none */
  user_id: number
  user_name: string
  customer_id: number
  goods_id: number
  goods_name: string
  add_time: string
}
export const BrowseRecords = kind<BrowseRecord>('browse_records')({
  columns: { add_time: 'text', customer_id: 'whole' },
  indexes: [['add_time']],
})
