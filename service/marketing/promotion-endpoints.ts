// Discount promotions: an amount off one goods, or a discount on one, several or all.
import { ACT_RANGE, ACT_TYPE, type Activity, type PromotionRow, type PromotionTerms, RUNNING } from '@/contract/marketing'
import { toFen, yuan } from '@/contract/money'
import { StockRows } from '../books/tables/stock'
import { writingOnce } from '../core/endpoints'
import { ids, oneOf, refuse, required, text } from '../core/fields'
import { ending, HEAD, listing, reading, saveActivity, saveDeed } from './activities'
import { goodsOf, pricesOf } from './goods'
import { amount } from './terms'

/** An amount comes off what the goods sell for. `min_amount` will not do for that: the form used to fill it with their cost. */
function row(activity: Activity, { act_type, act_type_ext, min_amount }: PromotionTerms): PromotionRow {
  return {
    ...activity,
    min_amount: min_amount || activity.goods_price,
    now_price: act_type === ACT_TYPE.discount ? `${act_type_ext}折` : yuan(Math.max(0, toFen(activity.goods_price) - toFen(act_type_ext))),
    is_start: Number(activity.status === RUNNING),
  }
}

export default {
  '/api/Favourable/get_list': listing('Favourable', row),
  '/api/Favourable/end': ending('Favourable'),

  '/api/Favourable/info': reading(['Favourable'], (activity, terms: PromotionTerms, records) => ({
    ...activity,
    ...terms,
    name_details: activity.act_desc,
    act_range_ext: activity.specify_goods.map(({ goods_id }) => goods_id).join(),
    // They are chosen from the stock, so each names one of its stock rows.
    specify_goods: activity.specify_goods.map((goods) => ({
      id: records.first(StockRows, { gid: goods.goods_id }, ['id'])?.id ?? 0,
      ...goods,
    })),
  })),

  '/api/Favourable/add_edit': writingOnce(
    'marketing.write',
    saveDeed('Favourable'),
    {
      ...HEAD,
      act_range: oneOf(Object.values(ACT_RANGE), '优惠范围'),
      act_range_ext_goods: ids('活动商品'),
      act_type: oneOf(Object.values(ACT_TYPE), '优惠方式'),
      act_type_ext: required(amount('优惠金额或折扣'), '优惠金额或折扣'),
      min_amount: amount('商品价格'),
      url: text('活动链接'),
      name_details: text('活动简介'),
    },
    ({ act_range_ext_goods, name_details, ...sent }, call) => {
      const chosen = sent.act_range === ACT_RANGE.chosen
      const goods_id = chosen ? [...new Set(act_range_ext_goods)] : []
      if (chosen && !goods_id.length) refuse('活动商品不能为空')
      if (sent.act_type === ACT_TYPE.amountOff && goods_id.length !== 1) refuse('直减只能用于一个指定商品')
      if (!Number(sent.act_type_ext)) refuse('优惠金额或折扣必须大于0')
      const [only] = sent.act_type === ACT_TYPE.amountOff ? goodsOf(call.records, goods_id) : []
      const price = only && pricesOf(call.records, only).lowest
      if (price && toFen(sent.act_type_ext) > price) refuse(`直减金额不能超过商品最低售价${yuan(price)}元`)
      // People write both "8.5折" and "85折".
      if (sent.act_type === ACT_TYPE.discount && Number(sent.act_type_ext) >= 100) refuse('折扣不正确，八五折请填8.5')
      return saveActivity('Favourable', { ...sent, goods_id, act_desc: name_details }, call)
    },
  ),
}
