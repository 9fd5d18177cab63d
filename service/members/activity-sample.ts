// What members have applied for, written and bought.
import { VERDICT, MEMBER_ORDER, NO_APP_SETTINGS, SETTLEMENT } from '@/contract/members'
import type { Sample } from '../core/sample'
import { goodsPicture } from '../core/static-pictures'
import { ShippingPoints } from '../delivery/tables'
import { addMemberOrder, applyForCredit, applyForShipping, applyForShop, bookValueCard, handInCard, publishPost } from './outside'
import { type Member, Members } from './tables'

/**
 * make reads Members and a row of ShippingPoints, so both have to be stocked before it runs.
 */
export const needs = ['members', 'delivery']

const LICENCE = goodsPicture('照')
const { pass, refuse } = VERDICT

/**
 * Members are read once, in the order of their ids, and this one list serves both the lookups by
 * name and the first four who ask for credit. The five parts run first, then the credit
 * applications, then the settings. What the host decides goes through the same endpoints that
 * staff use, so those rules hold for the sample as well.
 */
export function make(sample: Sample) {
  const members = sample.records.find(Members, { order: ['id'] })
  // Every name in the tables below must be the user_name of a member. The exclamation mark only
  // quiets the type check: a misspelt name gives undefined, and reading mobile_phone from that
  // fails.
  const named = (user_name: string) => members.find((member) => member.user_name === user_name)!
  for (const part of [shops, shipping, posts, cards, trade]) part(sample, named)

  const regulars = members.slice(0, 4)
  // With at from 0 to 3 the applications fall 12, 9, 6 and 3 days back. The first is passed, the
  // second refused, and the last two stay open so that there is something left to decide.
  regulars.forEach((member, at) =>
    sample.daysAgo(12 - at * 3, 10, () => {
      // One figure for each of the four regulars. A longer slice needs more figures here, or
      // facility would be undefined.
      const wanted = { facility: ['50000', '200000', '80000', '30000'][at]!, facility_time: '30' }
      const { id } = applyForCredit(sample, member, { ...wanted, img_url: at % 2 ? '' : LICENCE })
      if (at < 2) sample.ask('/api/custom/facility_apply_audit', { id, status: at ? refuse : pass })
    }),
  )
  // The blank settings come first, so a field that is not named here, such as initial_level, is
  // still sent with its blank value. The endpoint changes the stored row of settings and does not
  // create one, so that row has to exist by now.
  sample.ask('/api/shop/app_config_set', {
    ...NO_APP_SETTINGS,
    give_integral: '100',
    referral_money: '20',
    one_level_money: '5',
    two_level_money: '2',
    share_money: '0',
    sale_desc: '开通微店即可转售本店商品，由本店统一发货。',
    sale_rule: '买家确认收货七天后结算佣金，退货不计。',
    login_check: '1',
    sign_check: '1',
    user_to_customer: '0',
    js_money: '0',
  })
}

type Part = (sample: Sample, named: (user_name: string) => Member) => void

const shops: Part = (sample, named) => {
  // The categories are set before the shops apply, since each row below carries one of these four
  // names as its cate.
  sample.ask('/api/custom/merchants_set', {
    cate: '粮油副食,烘焙饮品,熟食小吃,社区团购',
    desc: '<p>请按主营商品选择分类。经营熟食的，须上传食品经营许可证。</p>',
  })
  // A row without a sixth entry has no decision and stays open; the last two are such rows.
  const SHOPS = [
    ['顺发士多', '顺发街坊铺', '何顺发', '粮油副食', '街坊常让代订米面，想在线上接单。', SETTLEMENT.agreed],
    ['冯雅琴', '雅琴团购', '冯雅琴', '社区团购', '小区有三个团购群，每周开团两次。', SETTLEMENT.agreed],
    ['周先生', '周记杂货', '周海', '粮油副食', '想兼职试试。', SETTLEMENT.refused],
    ['陈记烧腊', '陈记烧腊外卖店', '陈炳坤', '熟食小吃', '想搭着卖些酱料和大米。'],
    ['小满烘焙', '小满烘焙原料铺', '许小满', '烘焙饮品', '烘焙班的学员常问在哪里买原料。'],
  ] as const
  // The list of days has one entry for each row of SHOPS, so a new shop needs a new day too.
  SHOPS.forEach(([member, dianpu_name, name, cate, note, command], at) =>
    sample.daysAgo([7, 6, 4, 2, 1][at]!, 11, () => {
      // A member name of more than three characters is taken for a business and gets company
      // details. 陈记烧腊 has four and, with at 3, the office number 18 + 21 = 39. 冯雅琴 has three, so
      // firm is false, and spreading false adds no fields.
      const firm = member.length > 3 && {
        company_name: `深圳市南山区${member}店`,
        legal_person: name,
        office_address: `深圳市南山区学府路${18 + at * 7}号`,
        business_scope: '食品销售、餐饮服务',
        business_license: LICENCE,
      }
      const { id } = applyForShop(sample, named(member), { dianpu_name, name, cate, note, ...firm })
      if (command) sample.ask('/api/custom/users_shop_audit', { id, command })
    }),
  )
}

const shipping: Part = (sample, named) => {
  const { shipping_name } = sample.one(ShippingPoints)
  const FIRMS = [
    ['蓝天幼儿园', '罗园长', '幼儿膳食', '民办非企业', pass],
    ['海岸咖啡', '江海', '咖啡、轻食', '个体工商户', refuse],
    ['老街坊火锅', '邓老板', '火锅', '有限责任公司'],
    ['阿珍早餐', '吴阿珍', '早点、粥粉', '个体工商户'],
  ] as const
  // The days are 10, 7, 4 and 1. A fifth firm would come to -2, which is no longer in the past, so
  // the step has to shrink if the table grows.
  FIRMS.forEach(([name, contacts, main_business, type, audit_note], at) =>
    sample.daysAgo(10 - at * 3, 15, () => {
      // The firm's name doubles as the user_name of the member whose phone it takes. Firms at 0
      // and 2 bring a picture as proof, the others none.
      const firm = { name, contacts, main_business, type, shipping_name, mobile: named(name).mobile_phone, prove: at % 2 ? '' : LICENCE }
      const { id } = applyForShipping(sample, firm)
      if (audit_note) sample.ask('/api/custom/shipping_apply_audit', { id, audit_note })
    }),
  )
}

const posts: Part = (sample, named) => {
  // The second column of POSTS is a position in this list, so reordering the names moves the
  // posts. The sort values are 40, 30, 20 and 10; only the last category gets status 0, and no
  // post uses it.
  const fids = ['开店心得', '菜品做法', '转让求购', '中秋专题'].map(
    (f_name, at) => sample.ask('/api/custom/add_edit_post_cate', { f_name, sort: 40 - at * 10, status: at < 3 ? 1 : 0 }).fid,
  )
  const POSTS = [
    [
      '阿珍早餐',
      1,
      '一锅好粥，米要先腌',
      '米洗净后用油和盐腌半小时，水滚才下锅，四十分钟就能绵滑。我们店每天两百碗，都是这样煮的。',
      '粥',
      '粥米',
      pass,
    ],
    ['周先生', 2, '低价出临期饮料', '临期饮料两百箱，价格好商量，加微信详谈。', '饮料', '', refuse],
    ['顺发士多', 0, '小店怎样少压货', '米面每周订两次，饮料跟着天气订，月底盘一次点，一年下来少压了两万块的货。', '进货', '', pass],
    ['老街坊火锅', 2, '转让九成新四门冰柜', '店里换了冷库，四门冰柜用了一年，自提，可以来店里看。', '设备', '柜'],
    [
      '小满烘焙',
      1,
      '高筋粉做吐司的配比',
      '面粉一千克，水六百五十克，糖八十克，黄油最后放。冬天醒发多等二十分钟，组织会更细。',
      '烘焙',
      '面包糖',
    ],
  ] as const
  POSTS.forEach(([member, category, title, content, tag, signs, status], at) =>
    sample.daysAgo([7, 5, 4, 2, 1][at]!, 20, () => {
      // Each character becomes a picture of its own: 粥米 gives two, an empty text none.
      const img = [...signs].map(goodsPicture)
      // Only passed posts have been read: the one at 0 gets 186 views and 12 reviews, the one at 2
      // gets 106 and 6. For the others read is false and adds nothing to the post.
      const read = status === pass && { views: 186 - at * 40, reviews: 12 - at * 3 }
      const where = { send_area: '深圳市', ip_address: '广东深圳' }
      // A poster is set only when there are at least two pictures, and it is the first of them.
      // The post with the single 柜 keeps an empty one.
      const post = { fid: fids[category]!, title, content, tag, img, poster: img.length > 1 ? img[0]! : '', ...where, ...read }
      const { pid } = publishPost(sample, named(member), post)
      if (status) sample.ask('/api/custom/users_post_audit', { pid, status, audit_note: status === refuse ? '不能发布临期食品广告' : '' })
    }),
  )
}

const cards: Part = (sample, named) => {
  const CARDS = [
    ['冯雅琴', '雅琴团购', '团长', '社区团购', '米面粮油团购', pass],
    ['周先生', '', '业务员', '其他', '代办贷款', refuse],
    ['唐立新', '立新餐饮管理有限公司', '采购经理', '餐饮', '承包企业食堂'],
  ] as const
  CARDS.forEach(([member, company, position, trade, business, audit_status], at) =>
    sample.daysAgo(8 - at * 3, 14, () => {
      const { mobile_phone } = named(member)
      const card = { company, position, class: trade, business, weixin: mobile_phone, mp: at ? '' : '雅琴团购' }
      const { id } = handInCard(sample, named(member), card)
      if (audit_status) sample.ask('/api/custom/change_card_status', { id, audit_status })
    }),
  )
  // This card is written by staff and not handed in: it is sent without an id, which makes it a
  // new card, and no member is named.
  sample.ask('/api/custom/card_add', {
    name: '梁国栋',
    mobile: '13500135088',
    tel: '0755-26881288',
    company: '国栋冷链物流',
    position: '总经理',
    class: '物流',
    address: '深圳市宝安区航城大道66号',
    company_desc: '珠三角冷藏运输，当日达。',
  })
}

/** No order waits for shipping: nobody here could clear its badge. */
const trade: Part = (sample, named) => {
  // Amounts are signed fen, oldest first, and no card drops below 0 on the way. 老街坊火锅 goes 500000
  // - 126800 + 9600 = 382800 fen, or 3828 yuan; 阿珍早餐 ends at exactly 0. Keep the days falling when
  // adding a row, so that money is booked in before it is spent.
  const BOOKINGS = [
    [30, '林小姐', 100_000, '充值', '微信充值'],
    [21, '老街坊火锅', 500_000, '充值', '银行转账'],
    [20, '林小姐', -38_650, '消费', '大米、花生油'],
    [14, '阿珍早餐', 50_000, '充值', '微信充值'],
    [9, '老街坊火锅', -126_800, '消费', '火锅底料'],
    [8, '老街坊火锅', 9_600, '退款', '退回破损一箱'],
    [3, '阿珍早餐', -50_000, '消费', '面粉'],
  ] as const
  for (const [days, member, fen, kind, memo] of BOOKINGS)
    sample.daysAgo(days, 10, () => bookValueCard(sample, named(member), fen, kind, memo))

  const { unpaid, shipped, completed } = MEMBER_ORDER
  // The last column is rebate_ispay. It is 1 on two completed orders only; the third completed one
  // still has its rebate unpaid, so both states can be filtered. The orders fall 5 days to 1 day
  // back.
  const ORDERS = [
    ['林小姐', '冯雅琴', 26_800, completed, 1],
    ['唐立新', '顺发士多', 138_000, completed, 1],
    ['周先生', '冯雅琴', 9_250, completed, 0],
    ['海岸咖啡', '顺发士多', 41_600, shipped, 0],
    ['林小姐', '冯雅琴', 13_700, unpaid, 0],
  ] as const
  ORDERS.forEach(([buyer, seller, fen, order_status, rebate_ispay], at) =>
    sample.daysAgo(5 - at, 16, () => addMemberOrder(sample, named(buyer), named(seller), fen, { order_status, rebate_ispay })),
  )
}
