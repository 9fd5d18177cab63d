// What members and markets do elsewhere. Only samples and tests call this.
import { MEMBER_ORDER, REVIEW, APPLICATION_WAITS } from '@/contract/members'
import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import { refuse } from '../core/fields'
import { nextNumber } from '../core/numbers'
import { blankCard, fileShopApplication } from './register'
import {
  type BusinessCard,
  BusinessCards,
  CreditRequests,
  type Market,
  Markets,
  type Member,
  type MemberOrder,
  MemberOrders,
  type Post,
  Posts,
  type ShippingRequest,
  ShippingRequests,
  type ShopApplication,
  ValueCardChanges,
  ValueCards,
} from './tables'

/**
 * The fields in `shop` win over the defaults, the waiting state among them.
 */
export const applyForShop = ({ records }: Call, member: Member, shop: Partial<ShopApplication>) =>
  fileShopApplication(records, member, shop)

/**
 * Name and number are copied into the request as they are now. The status stands after `wanted`,
 * so a new request starts out waiting.
 */
export const applyForCredit = (
  { records }: Call,
  { user_id, user_name, mobile_phone }: Member,
  wanted: { facility: string; facility_time: string; img_url?: string },
) =>
  records.add(CreditRequests, {
    user_id,
    user_name,
    mobile_phone,
    img_url: '',
    ...wanted,
    status: APPLICATION_WAITS,
    create_time: clock.now(),
  })

export const applyForShipping = ({ records }: Call, firm: Omit<ShippingRequest, 'id' | 'status' | 'add_time'>) =>
  records.add(ShippingRequests, { ...firm, status: APPLICATION_WAITS, add_time: clock.now() })

/**
 * The post may replace the blanks and even the name of its writer, but not its state or time,
 * because those two come last.
 */
export function publishPost({ records }: Call, { user_name }: Member, post: Pick<Post, 'fid' | 'title' | 'content'> & Partial<Post>) {
  const blank = { tag: '', send_area: '', poster: '', img: [], ip_address: '', views: 0, reviews: 0, audit_note: '' }
  return records.add(Posts, { ...blank, user_name, ...post, status: REVIEW.waiting, create_time: clock.now() })
}

/**
 * The member's name and number fill the card unless `card` brings others. `user_id` comes last, so
 * the card stays tied to this member, and that tie keeps card_add from rewriting it.
 */
export const handInCard = ({ records }: Call, { user_id, user_name, mobile_phone }: Member, card: Partial<BusinessCard>) =>
  records.add(BusinessCards, { ...blankCard(), name: user_name, mobile: mobile_phone, ...card, user_id })

/** Puts fen on the member's card, or takes them off. The first booking makes the card. */
export function bookValueCard({ records }: Call, { user_id, user_name }: Member, money: number, type_desc: string, memo = '') {
  const card = records.first(ValueCards, { user_id })
  // The balance is not kept on the card but summed from its log. With 1050 booked, a change of
  // -1050 gives 0, and a further -1 gives -1 and is refused.
  const after = (card ? records.sum(ValueCardChanges, 'money', { vc_id: card.vc_id }) : 0) + money
  // Checked before anything is written, so a refused first booking leaves no empty card behind.
  if (after < 0) refuse('储值卡余额不足')
  const { vc_id } = card ?? records.add(ValueCards, { user_id, user_name, vc_sn: nextNumber(records, 'CZ'), add_time: clock.now() })
  return records.add(ValueCardChanges, { vc_id, money, after, type_desc, memo, create_time: clock.now() })
}

/**
 * `more` comes last and can replace any default, for instance to start with an order that is
 * already waiting to be shipped.
 */
export const addMemberOrder = ({ records }: Call, buyer: Member, seller: Member, order_amount: number, more?: Partial<MemberOrder>) =>
  records.add(MemberOrders, {
    order_sn: nextNumber(records, 'HY'),
    order_status: MEMBER_ORDER.unpaid,
    user_info: buyer.user_name,
    to_user_info: seller.user_name,
    order_amount,
    order_code: '普通订单',
    pay_name: '微信支付',
    rebate_ispay: 0,
    add_time: clock.now(),
    ...more,
  })

/**
 * Markets are stored under company 0 and not under the caller's company.
 */
export const addMarket = ({ service }: Call, market: Omit<Market, 'market_id'>) => service.store.company(0).add(Markets, market)
