import type * as Wire from '@/contract/members'
import { kind } from '../core/store'

/** Somebody with an account in the company's web shop. A member who is a customer stands in that customer's `userid`. */
export interface Member {
  user_id: number
  user_name: string
  mobile_phone: string
  headimg: string
  /** a hash, where staff have preset the account; it signs in nowhere here */
  password?: string
  add_time: string
}
export const Members = kind<Member>('members')({
  id: 'user_id',
  label: '会员',
  columns: { user_name: 'text', mobile_phone: 'text', add_time: 'text' },
  indexes: [['mobile_phone'], ['add_time']],
  // Staff have a `user_id` too: one that is sent in a member's place names nobody.
  firstId: 100_001,
})

export interface ShopApplication extends Wire.MicroShopApplication {
  /** where the shop lies, if staff have preset it */
  place?: { province_id: number | ''; city_id: number | ''; district_id: number | ''; lng?: number; lat?: number }
}
export const ShopApplications = kind<ShopApplication>('micro_shop_applications')({
  label: '微店申请',
  columns: { command: 'whole', dianpu_name: 'text', name: 'text', user_name: 'text', mobile_phone: 'text' },
  indexes: [['command']],
})

/** What those who apply for a micro-shop choose from and read. A company has one at most. */
export const ShopTerms = kind<{ id: number; cate: string; desc: string }>('micro_shop_terms')()

export const AppSettings = kind<Wire.MemberAppSettings & { id: number }>('member_app_settings')()

/** Amounts are fen here and below. */
export interface Rank extends Omit<Wire.SettlementRank, 'entry_fee' | 'deposit'> {
  entry_fee: number
  deposit: number
}
export const Ranks = kind<Rank>('settlement_ranks')({
  id: 'rank_id',
  label: '入驻等级',
  named: 'rank_name',
  columns: { rank_name: 'text', sort_order: 'whole' },
})

export const StreetCategories = kind<Wire.ShopStreetCategory>('street_categories')({
  id: 'str_id',
  label: '店铺街分类',
  named: 'str_name',
  columns: { str_name: 'text', sort_order: 'whole', is_show: 'whole' },
})

/** One company settles with another. Both see the record, so it belongs to none; rank and category are the host's. */
export interface Alliance {
  id: number
  host_id: number
  merchant_id: number
  command: number
  rank_id: number
  str_id: number
  entry_fee: number
  rebate: string
  sort_order: number
  /** the remark of the last decision */
  note: string
  create_time: string
}
export const Alliances = kind<Alliance>('alliances')({
  reviewed: true,
  label: '入驻申请',
  columns: { host_id: 'whole', merchant_id: 'whole', command: 'whole', rank_id: 'whole' },
  indexes: [['host_id', 'command'], ['merchant_id']],
})

/** A market that every company may apply to enter; it belongs to none. */
export interface Market {
  market_id: number
  market_name: string
  address: string
  rank_list: Pick<Rank, 'rank_id' | 'rank_name' | 'entry_fee' | 'rebate'>[]
  str_list: Pick<Wire.ShopStreetCategory, 'str_id' | 'str_name'>[]
}
export const Markets = kind<Market>('markets')({ id: 'market_id', label: '市场' })

export interface MarketEntry {
  id: number
  market_id: number
  rank_id: number
  str_id: number
  create_time: string
}
export const MarketEntries = kind<MarketEntry>('market_entries')({ columns: { market_id: 'whole' } })

export type BusinessCard = Omit<Wire.MemberBusinessCard, 'status_desc' | 'revision'>
export const BusinessCards = kind<BusinessCard>('business_cards')({
  reviewed: true,
  label: '名片',
  columns: { status: 'whole', name: 'text', mobile: 'text', business: 'text' },
  indexes: [['status']],
})

export const ValueCards = kind<Omit<Wire.ValueCard, 'money'> & { user_id: number }>('value_cards')({
  id: 'vc_id',
  label: '储值卡',
  columns: { user_id: 'whole', user_name: 'text' },
  indexes: [['user_id']],
})

/** A card's balance is the sum of these. */
export interface ValueCardChange extends Pick<Wire.ValueCardLogEntry, 'type_desc' | 'memo' | 'create_time'> {
  id: number
  vc_id: number
  money: number
  after: number
}
export const ValueCardChanges = kind<ValueCardChange>('value_card_changes')({
  columns: { vc_id: 'whole', money: 'whole' },
  indexes: [['vc_id']],
})

export type CreditRequest = Omit<Wire.CreditApplication, 'status_type'>
export const CreditRequests = kind<CreditRequest>('credit_applications')({
  label: '额度申请',
  columns: { status: 'whole' },
  indexes: [['status']],
})

export type ShippingRequest = Omit<Wire.ShippingApplication, 'status_type'>
export const ShippingRequests = kind<ShippingRequest>('shipping_applications')({
  label: '配送申请',
  columns: { status: 'whole' },
  indexes: [['status']],
})

/** What one member bought in another's micro-shop. It is no sale of the company's, and in none of its books. */
export interface MemberOrder extends Omit<Wire.MemberOrder, 'status_desc' | 'status_rebate' | 'order_amount'> {
  order_amount: number
  rebate_ispay: number
}
export const MemberOrders = kind<MemberOrder>('member_orders')({
  columns: { order_status: 'whole', rebate_ispay: 'whole' },
  indexes: [['order_status'], ['rebate_ispay']],
})

export interface Post extends Omit<Wire.MemberPost, 'fid_name'> {
  fid: number
}
export const Posts = kind<Post>('member_posts')({
  id: 'pid',
  label: '帖子',
  columns: { status: 'whole', title: 'text', content: 'text', user_name: 'text' },
  indexes: [['status']],
})

export const PostCategories = kind<Wire.PostCategory>('post_categories')({
  id: 'fid',
  label: '帖子分类',
  named: 'f_name',
  columns: { f_name: 'text', sort: 'whole' },
})
