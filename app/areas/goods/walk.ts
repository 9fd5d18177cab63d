/*
 * Finds sample queries for the goods pages: it lists the first 50 goods, asks for the products of
 * each and builds them all from one goods and its first product.
 */
import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const goods = (await ask('/api/goods/goods_list', { page: 1, limit: 50 })).data
  const replies = await Promise.all(goods.map(({ goods_id }) => ask('/api/goods/product_list', { goods_id })))
  // If no goods has two products, `at` is -1 and the destructuring below throws.
  const at = replies.findIndex(({ data }) => data.length > 1)
  const { goods_id } = goods[at]!
  const { product_id, goods_attr_id, shop_price } = replies[at]!.data[0]!
  return {
    [paths.edit]: { goods_id },
    [paths.information]: { gid: goods_id },
    [paths.album]: { item: goods_id },
    [paths.products]: { goods_id },
    [paths.productStock]: { goods_id, goods_attr_id },
    [paths.productPrices]: { goods_id, product_id, shop_price },
    [paths.productUnits]: { goods_id, product_id, shop_price },
  }
}) satisfies SampleQueries
