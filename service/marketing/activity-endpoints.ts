// Group buying, pre-sales, flash sales and auctions. No web shop reports orders or bids here: prices stay those of the start.
import type { Activity, ActivityWith, AuctionRow, AuctionTerms, FlashSaleTerms } from '@/contract/marketing'
import type { GroupBuyRow, GroupBuyTerms, PreSaleRow, PreSaleTerms, Tier } from '@/contract/marketing'
import { type WritingCall, writingOnce } from '../core/endpoints'
import { dayAndTime, ids, ignored, refuse, required, text, type Values } from '../core/fields'
import { edited, ending, HEAD, listing, reading, saveActivity, saveDeed } from './activities'
import { refuseDearer } from './goods'
import { amount, figure, isFilled, ladder } from './terms'
import { checkOrder } from './windows'

/**
 * Serves four kinds of activity by building their list, info, end and save routes from the shared
 * helpers. A save reads its fields first, then refuses whatever breaks a rule of its kind, and
 * only then passes on to saveActivity, so a refused request stores nothing. Group buying and
 * pre-sales share one path, since both are priced by a ladder of tiers. Rows and details carry the
 * terms under ext_info, except that group buying's rows put a bare price there.
 */
const COMMON = { ...HEAD, product_id: ignored, goods_id: required(ids('活动商品'), '活动商品'), act_desc: text('活动简介') }
/**
 * Pre-sales spread these fields too, but replace deposit to give it a label of their own.
 */
const LADDERED = {
  ...COMMON,
  price_ladder: ladder,
  restrict_amount: figure('数量'),
  deposit: amount('保证金'),
  gift_integral: figure('赠送积分'),
}

/**
 * The terms stay nested under ext_info, so a term can't overwrite a field of the activity that has
 * the same name.
 */
const withTerms = <Terms>(activity: Activity, ext_info: Terms): ActivityWith<Terms> => ({ ...activity, ext_info })

/** The price of the tier that is reached first. */
const firstPrice = ({ price_ladder }: GroupBuyTerms) =>
  [...(price_ladder ?? [])].sort((one, other) => Number(one.amount) - Number(other.amount))[0]?.price ?? ''

/**
 * The stored activity is read before anything is saved, because two of the checks compare it with
 * what was sent.
 */
function saveLaddered(kind: 'groupbuy' | 'presale', sent: Values<typeof LADDERED>, call: WritingCall) {
  // Counts distinct ids, so the same goods sent twice still pass as one.
  if (new Set(sent.goods_id).size > 1) refuse('只能选择一个活动商品')
  const before = edited(call.records, kind, sent)?.terms as GroupBuyTerms | undefined
  // Only a ladder that had a filled tier is protected: an activity saved without one can be edited
  // and still have none.
  if (before?.price_ladder?.some(isFilled) && !sent.price_ladder?.some(isFilled)) refuse('价格阶梯不能清空，请至少填写一个')
  const prices = (tiers?: Tier[] | null) => (tiers ?? []).map(({ price }) => price)
  refuseDearer(
    call.records,
    sent.goods_id,
    kind === 'presale' ? '预售价' : '拼团价',
    prices(sent.price_ladder),
    prices(before?.price_ladder),
  )
  return saveActivity(kind, sent, call)
}

/**
 * For group buying ext_info is a text, not an object: the ladder 10_0.9,20_0.8 gives "0.9", and no
 * ladder gives an empty text.
 */
export default {
  '/api/groupbuy/get_list': listing('groupbuy', (activity, terms: GroupBuyTerms): GroupBuyRow => withTerms(activity, firstPrice(terms))),
  '/api/groupbuy/end': ending('groupbuy'),
  '/api/groupbuy/add_edit': writingOnce('marketing.write', saveDeed('groupbuy'), LADDERED, (sent, call) =>
    saveLaddered('groupbuy', sent, call),
  ),

  '/api/presale/get_list': listing('presale', (activity, terms: PreSaleTerms): PreSaleRow => ({
    ...withTerms(activity, terms),
    now_price: firstPrice(terms) || activity.goods_price,
  })),
  '/api/presale/info': reading(['presale', 'groupbuy'], withTerms<GroupBuyTerms & Partial<PreSaleTerms>>),
  '/api/presale/end': ending('presale'),
  '/api/presale/add_edit': writingOnce(
    'marketing.write',
    saveDeed('presale'),
    {
      ...LADDERED,
      deposit: amount('定金'),
      retainage_start: dayAndTime('尾款开始时间'),
      retainage_end: dayAndTime('尾款结束时间'),
      deliver_goods: text('发货说明'),
    },
    (sent, call) => {
      // The two times of the final payment exist only here, so they are checked before the path
      // shared with group buying.
      checkOrder(sent.retainage_start, sent.retainage_end, '尾款')
      return saveLaddered('presale', sent, call)
    },
  ),

  '/api/seckill/get_list': listing('seckill', withTerms<FlashSaleTerms>),
  '/api/seckill/info': reading(['seckill'], withTerms<FlashSaleTerms>),
  '/api/seckill/end': ending('seckill'),
  '/api/seckill/add_edit': writingOnce(
    'marketing.write',
    saveDeed('seckill'),
    { ...COMMON, price: amount('秒杀价'), number: figure('限购数量') },
    (sent, call) => {
      const before = edited(call.records, 'seckill', sent)?.terms as FlashSaleTerms | undefined
      // On an edit the stored price is exempt. If it is 46 and the goods now sell for 40, sending
      // 46 again passes while 45 is refused. On an add there is no stored price, and 45 and 46 are
      // both refused.
      refuseDearer(call.records, sent.goods_id, '秒杀价', [sent.price], before && [before.price])
      return saveActivity('seckill', sent, call)
    },
  ),

  '/api/auction/get_list': listing('auction', (activity, terms: AuctionTerms): AuctionRow => ({
    ...withTerms(activity, terms),
    pai_price: { price: terms.start_price, num: 0 },
  })),
  '/api/auction/info': reading(['auction'], withTerms<AuctionTerms>),
  '/api/auction/end': ending('auction'),
  '/api/auction/add_edit': writingOnce(
    'marketing.write',
    saveDeed('auction'),
    {
      ...COMMON,
      deposit: amount('保证金'),
      amplitude: amount('加价幅度'),
      start_price: amount('起拍价'),
      end_price: amount('封顶价'),
      no_top: figure('no_top'),
    },
    (sent, call) => {
      // Without a ceiling there is nothing to compare, and a ceiling equal to the start passes.
      // The prices are texts, so they are compared as numbers: as texts, "9" would count as more
      // than "10".
      if (sent.end_price && Number(sent.end_price) < Number(sent.start_price)) refuse('封顶价不能低于起拍价')
      return saveActivity('auction', sent, call)
    },
  ),
}
