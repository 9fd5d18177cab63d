// What customers of each grade pay for one specification, where that differs from the goods' grade prices.
import { GRADE_PRICE_KEYS, gradePrices } from '@/contract/goods'
import type { MemberPrice, MemberPrices } from '@/contract/goods-offers'
import { plainNumber, readNumber, toFen, yuan } from '@/contract/money'
import { GoodsItems, Variants } from '../books/tables/goods'
import { done, endpoint, found, writing } from '../core/endpoints'
import { id, records as listOf, refuse } from '../core/fields'
import { CustomerGrades } from './tables'

export default {
  '/api/goods/see_vip': endpoint('goods.read', { product_id: id() }, ({ product_id }, { records }) => {
    const variant = records.need(Variants, product_id, '没有找到货品')
    const goods = records.need(GoodsItems, variant.goods_id)
    // Rank order matters: places in this list, in `vip_prices` and in GRADE_PRICE_KEYS all stand
    // for the same grade.
    const rates = records.find(CustomerGrades, { order: ['rank'] }).map(({ price_rate }) => price_rate)
    // A specification with its own retail price has its usual grade prices worked out from that
    // one. Otherwise the grade prices stored with the goods hold.
    const usual = variant.shop_price ? gradePrices(yuan(variant.shop_price), rates).map(toFen) : goods.grade_prices
    return found({
      shop_price: yuan(variant.shop_price || goods.shop_price),
      grades: GRADE_PRICE_KEYS.map((_, at): MemberPrice => {
        // `vip_prices` is empty for a specification without special prices, so each place may be
        // undefined.
        const own = variant.vip_prices[at]
        return {
          rank: own?.rank ?? '',
          price: own?.price ? yuan(own.price) : '',
          usual_rank: rates[at] ?? '',
          usual_price: usual[at] ? yuan(usual[at]) : '',
        }
      }),
    } satisfies MemberPrices)
  }),

  /** One entry for each grade, the first for one star; a grade without a price takes that of the goods. */
  '/api/goods/set_product_vip': writing(
    'goods.write',
    '设置货品个性价格',
    { product_id: id(), vip_price: listOf(['rank', 'price'], '个性价格') },
    ({ product_id, vip_price }, { records }) => {
      records.need(Variants, product_id, '没有找到货品')
      if (vip_price.length > GRADE_PRICE_KEYS.length) refuse('等级太多')
      const vip_prices = vip_price.map(({ rank, price }, at) => {
        // Empty fields pass. Text that is no number counts as -1 and is refused like a negative
        // one, while a typed 0 is accepted.
        if ([rank, price].some((typed) => typed && !((readNumber(typed) ?? -1) >= 0))) refuse(`${at + 1}星的折扣率或价格不正确`)
        return { rank: plainNumber(rank), price: toFen(price) }
      })
      // One price is enough to keep the whole list, blanks included, because the place tells the
      // grade: with a price only in the third entry, the two before it must stay. Without any
      // price the list is emptied, and typed discount rates go with it.
      records.change(Variants, product_id, { vip_prices: vip_prices.some(({ price }) => price) ? vip_prices : [] })
      return done('保存成功')
    },
  ),
}
