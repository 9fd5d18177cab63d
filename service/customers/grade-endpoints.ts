/*
 * Answers requests about customer grades and price ratios, and applies the ratios to the goods.
 * Ratios are kept as the text typed, and saving one changes no price until the goods are repriced.
 * Repricing takes two calls: the first counts the goods and asks, the second carries the agreed
 * count and stores.
 */
import type { CustomerGrade } from '@/contract/customers'
import { money } from '@/contract/money'
import { Customers } from '../books/tables/parties'
import { done, endpoint, found, rows, writing } from '../core/endpoints'
import { askFirst, id, ignored, number, oneOf, refuse, required, text, whole } from '../core/fields'
import type { Records } from '../core/store'
import { reprice } from './repricing'
import { CustomerGrades, PriceRates } from './tables'

/**
 * The answers below do not carry the star number, and the `rank` in the first of them is the
 * ratio, so this order has to show it.
 */
const grades = (records: Records) => records.find(CustomerGrades, { order: ['rank'] })

/** A company has one record of ratios; the first question makes it. */
const priceRates = (records: Records) => records.first(PriceRates) ?? records.add(PriceRates, { shop_in_rate: '', market_shop_rate: '' })

/** A ratio as typed, or empty for none. */
const rate = (value: unknown, name: string) => {
  // The number serves only as a check, and the text is what gets stored. Undefined has to pass, or
  // a ratio could not be cleared again.
  const read = number('价格比例')(value, name)
  return read === undefined || read > 0 ? text()(value, name) : refuse('价格比例必须大于0')
}

/**
 * The keys are the values that `prices` accepts. Retail names two prices because market prices are
 * worked out from the new retail prices in the same run.
 */
const REPRICED = { retail: '零售价和市场价', grades: '会员价' }

export default {
  '/api/custom/get_rank_customer': endpoint('anyone', {}, (_, { records }) =>
    rows(
      grades(records).map(({ c_rank_id, rank_name, price_rate }): CustomerGrade => ({
        c_rank_id,
        rank_name,
        rank: price_rate || '1',
        total: records.count(Customers, { c_rank_id }),
      })),
    ),
  ),

  '/api/custom/rate_info': endpoint(['customers.read', 'goods.read'], {}, (_, { records }) =>
    rows(grades(records).map(({ c_rank_id, price_rate }) => ({ rate_id: c_rank_id, price_rate: price_rate || null }))),
  ),

  '/api/custom/update_rate_info': writing(
    'goods.write',
    '修改等级价格比例',
    { rate_id: required(id(), '等级'), price_rate: rate },
    ({ rate_id, price_rate }, { records }) =>
      records.change(CustomerGrades, rate_id, { price_rate }) ? done('修改成功') : refuse('没有找到等级'),
  ),

  '/api/custom/supplier_price_rate_info': endpoint(['customers.read', 'goods.read'], {}, (_, { records }) => {
    const { rate_id, shop_in_rate, market_shop_rate } = priceRates(records)
    return found({ rate_id, shop_in_rate: shop_in_rate || null, market_shop_rate: market_shop_rate || null })
  }),

  '/api/custom/update_supplier_price_rate': writing(
    'goods.write',
    '修改商品价格比例',
    { field: oneOf(['shop_in_rate', 'market_shop_rate']), value: rate, rate_id: ignored },
    ({ field, value }, { records }) => {
      // The sender's rate_id is ignored, since the one record is found or made here. Only the
      // ratio named by `field` changes.
      records.change(PriceRates, priceRates(records).rate_id, { [field]: value })
      return done('修改成功')
    },
  ),

  /** `confirmed` is how many goods were said to change. */
  '/api/custom/reprice_goods': writing(
    'goods.write',
    '按比例重算商品价格',
    { prices: oneOf(['retail', 'grades']), confirmed: whole() },
    ({ prices, confirmed }, { records }) => {
      // A count other than 0 makes `reprice` store the prices in the same pass that counts them;
      // without one it only counts.
      const { total, example } = reprice(records, prices, !!confirmed)
      if (!total) refuse('所有商品的价格已经符合比例')
      // The example is missing when only specifications change, as `reprice` takes examples from
      // goods items alone.
      const shown =
        example && `，如“${example.goods_name}”的${example.price}：${money(example.before) || '未设置'} → ${money(example.after)}`
      const question = `您确定要批量修改所有客户商品的${REPRICED[prices]}？\n将有${total}种商品改价${shown ?? ''}`
      // A first call has no count and so gets the question. If goods or ratios changed since then,
      // say from 12 goods to 15, the question comes again with 15.
      if (confirmed !== total) askFirst(question, { confirmed: total }, '确认')
      return done(`已修改${total}种商品的价格`)
    },
  ),
}
