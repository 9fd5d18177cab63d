// Members of the web shop, and the merchants who settle with a company. Filters, states and decisions each have codes of their own.
import type { Reviewed } from './envelope'
import type { States } from './states'

/** The `command` of an application to settle. Only allied merchants are ever stopped. */
export const SETTLEMENT = { waiting: 0, agreed: 1, refused: -1, stopped: -2 } as const

export const SHOP_TAGS: States = {
  [SETTLEMENT.waiting]: { name: '待审核', tone: 'wait' },
  [SETTLEMENT.agreed]: { name: '已通过', tone: 'good' },
  [SETTLEMENT.refused]: { name: '已拒绝', tone: 'bad' },
}

export const ALLIED_TAGS: States = {
  [SETTLEMENT.waiting]: { name: '待审核', tone: 'wait' },
  [SETTLEMENT.agreed]: { name: '同意', tone: 'good' },
  [SETTLEMENT.refused]: { name: '拒绝', tone: 'bad' },
  [SETTLEMENT.stopped]: { name: '停用', tone: 'off' },
}

/** What the list of allied merchants is filtered by, and the state that each code stands for. */
export const ALLIED_FILTERS = [
  { value: '-2', name: '未审核', state: SETTLEMENT.waiting },
  { value: '-1', name: '同意', state: SETTLEMENT.agreed },
  { value: '-3', name: '拒绝', state: SETTLEMENT.refused },
  { value: '-4', name: '停用', state: SETTLEMENT.stopped },
]

/** The states that the host may give an allied merchant next. */
export const ALLIED_STEPS: Record<number, number[]> = {
  [SETTLEMENT.waiting]: [SETTLEMENT.agreed, SETTLEMENT.refused],
  [SETTLEMENT.agreed]: [SETTLEMENT.stopped],
  [SETTLEMENT.stopped]: [SETTLEMENT.agreed],
}

/** Who writes an allied merchant's application: the host, who adds the merchant, or the merchant, who applies. */
export const ENTRY = { adding: '0', applying: '1' } as const

/** The state of a post or business card; applications for credit and shipping are filtered by it too. */
export const REVIEW = { waiting: 1, passed: 2, refused: 3 } as const
export const VERDICT = { pass: 1, refuse: 2 } as const
export const decided = (decision: number) => (decision === VERDICT.pass ? REVIEW.passed : REVIEW.refused)

export const POST_TAGS: States = {
  [REVIEW.waiting]: { name: '待审核', tone: 'wait' },
  [REVIEW.passed]: { name: '已通过', tone: 'good' },
  [REVIEW.refused]: { name: '已拒绝', tone: 'bad' },
}

export const REVIEW_FILTERS = [
  { value: String(REVIEW.waiting), name: '未审核' },
  { value: String(REVIEW.passed), name: '已通过' },
  { value: String(REVIEW.refused), name: '已拒绝' },
]

export const CARD_TAGS: States = {
  [REVIEW.waiting]: { name: '未审核', tone: 'wait' },
  [REVIEW.passed]: { name: '通过', tone: 'good' },
  [REVIEW.refused]: { name: '拒绝', tone: 'bad' },
}

/** An application for credit or shipping has this `status` while it waits, and then that of its decision. */
export const APPLICATION_WAITS = 0

export const APPLICATION_TAGS: States = {
  [APPLICATION_WAITS]: { name: '申请中', tone: 'wait' },
  [VERDICT.pass]: { name: '同意', tone: 'good' },
  [VERDICT.refuse]: { name: '拒绝', tone: 'bad' },
}

export const REQUEST_FILTERS = [
  { value: String(REVIEW.waiting), name: '申请中', state: APPLICATION_WAITS },
  { value: String(REVIEW.passed), name: '同意', state: VERDICT.pass },
  { value: String(REVIEW.refused), name: '拒绝', state: VERDICT.refuse },
]

export const MEMBER_ORDER = { unpaid: 1, unshipped: 2, shipped: 3, completed: 4 } as const

export const MEMBER_ORDER_TAGS: States = {
  [MEMBER_ORDER.unpaid]: { name: '待付款', tone: 'wait' },
  [MEMBER_ORDER.unshipped]: { name: '待发货', tone: 'wait' },
  [MEMBER_ORDER.shipped]: { name: '待收货' },
  [MEMBER_ORDER.completed]: { name: '已完成', tone: 'good' },
}

export const CASHBACK = [
  { value: '1', name: '已返现' },
  { value: '0', name: '未返现' },
]

export const SHOWN = [
  { value: '1', name: '显示' },
  { value: '0', name: '不显示' },
]
export const shownName = (shown: string | number) => SHOWN.find(({ value }) => value === String(shown))?.name

export interface UnboundMember {
  user_id: number
  user_name: string
  mobile_phone: string
}

export interface MicroShopApplication extends UnboundMember {
  id: number
  command: number
  dianpu_name: string
  /** the applicant, who need not be the member */
  name: string
  mobile: string
  cate: string
  note: string
  company_name: string
  legal_person: string
  office_address: string
  business_scope: string
  business_license: string
  create_time: string
  audit_time: string
}

export interface SettlementRank {
  rank_id: number
  rank_name: string
  entry_fee: string
  /** the host's share, in per cent */
  rebate: string
  deposit: string
  sort_order: number
}

export interface ShopStreetCategory {
  str_id: number
  str_name: string
  sort_order: number
  is_show: number
}

export interface AlliedMerchantApplication extends Reviewed {
  id: number
  s_name: string
  s_tel: string
  command: number
  command_name: string
  rank_id: number | ''
  rank_name: string
  rank_list: Pick<SettlementRank, 'rank_id' | 'rank_name'>[]
  str_id: number | ''
  str_name: string
  str_list: Pick<ShopStreetCategory, 'str_id' | 'str_name'>[]
  entry_fee: string
  rebate: string
  sort_order: number
}

/** The same application as the merchant sees it. */
export interface MySettlementApplication {
  id: number
  /** the host */
  supplier_name: string
  command: number
  command_name: string
  supplier_rank_name: string
  street_category_name: string
  entry_fee: string
  rebate: string
  sort_order: number
  note: string
  create_time: string
}

export interface Merchant {
  supplier_id: number
  supplier_name: string
}

export interface MarketRow {
  market_id: number
  market_name: string
  address: string
  /** these are empty until the company has applied */
  status_desc: string
  rank_name: string
  str_name: string
  create_time: string
}

/** The texts of a business card that staff can write. */
export const CARD_TEXTS = {
  name: '姓名',
  mobile: '手机号',
  weixin: '微信',
  tel: '固话',
  company: '公司',
  position: '职位',
  class: '分类',
  email: '邮箱',
  school: '毕业学校',
  address: '地址',
  business: '个人业务',
  company_desc: '公司业务介绍',
} as const
export type CardText = keyof typeof CARD_TEXTS

/** Something for each of these texts. */
export const byCardText = <T>(make: (caption: string) => T) =>
  Object.fromEntries(Object.entries(CARD_TEXTS).map(([field, caption]) => [field, make(caption)])) as Record<CardText, T>

export interface MemberBusinessCard extends Record<CardText, string>, Reviewed {
  id: number
  /** the member whose own card it is; 0 for one that staff wrote */
  user_id: number
  status: number
  status_desc: string
  head_img: string
  website: string
  mp: string
  create_time: string
  audit_name: string
  audit_time: string
}

export interface ValueCard {
  vc_id: number
  vc_sn: string
  user_name: string
  money: string
  add_time: string
}

export interface ValueCardLogEntry {
  type_desc: string
  money: string
  before: string
  after: string
  memo: string
  create_time: string
}

export interface CreditApplication extends UnboundMember {
  id: number
  status: number
  status_type: string
  facility: string
  /** days */
  facility_time: string
  img_url: string
  create_time: string
}

export interface ShippingApplication {
  id: number
  status: number
  status_type: string
  name: string
  mobile: string
  contacts: string
  main_business: string
  type: string
  shipping_name: string
  prove: string
  add_time: string
}

export interface MemberOrder {
  id: number
  order_sn: string
  order_status: number
  status_desc: string
  /** the member who bought, and the one who sold */
  user_info: string
  to_user_info: string
  order_amount: string
  order_code: string
  pay_name: string
  status_rebate: string
  add_time: string
}

export interface MemberPost {
  pid: number
  status: number
  title: string
  fid_name: string
  tag: string
  send_area: string
  content: string
  /** the cover of its video */
  poster: string
  img: string[]
  user_name: string
  ip_address: string
  views: number
  reviews: number
  audit_note: string
  create_time: string
}

export interface PostCategory {
  fid: number
  f_name: string
  sort: number
  /** 1 shown, 0 hidden */
  status: number
}

/** All are texts, empty while nothing is set. */
export const NO_APP_SETTINGS = {
  give_integral: '',
  referral_money: '',
  login_check: '',
  one_level_money: '',
  two_level_money: '',
  share_money: '',
  sale_desc: '',
  sale_rule: '',
  sign_check: '',
  user_to_customer: '',
  initial_level: '',
  js_money: '',
}
export type MemberAppSettings = typeof NO_APP_SETTINGS
