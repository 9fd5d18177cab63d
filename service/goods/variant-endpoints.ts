// The specifications of a goods item and their products: own codes, prices and hand-kept stock.
import type { Product } from '@/contract/goods'
import { plainNumber, yuan } from '@/contract/money'
import { writeList } from '@/contract/underscore-list'
import { GoodsItems, type Variant, Variants } from '../books/tables/goods'
import { done, endpoint, rows, writing } from '../core/endpoints'
import { atLeast, id, jsonRecords, number, price, refuse, required, text } from '../core/fields'
import type { Records } from '../core/store'
import { stockOf } from './rows'
import { addSpecification, removeProduct, removeSpecification } from './specifications'

const variantOf = (records: Records, goods_attr_id: number): Variant => records.need(Variants, goods_attr_id)

/** A price of its own; nothing where the price of the goods holds. */
const own = (fen: number) => (fen ? yuan(fen) : '')

const productRow = (records: Records, variant: Variant): Product => ({
  product_id: variant.is_product ? variant.goods_attr_id : 0,
  goods_id: variant.goods_id,
  goods_attr_id: variant.goods_attr_id,
  goods_attr: variant.attr_value,
  product_sn: variant.product_sn,
  merchant_number: variant.merchant_number,
  product_number: plainNumber(variant.product_number),
  product_w_number: stockOf({ records }, { goods_attr: variant.goods_attr_id }),
  in_price: own(variant.in_price),
  shop_price: own(variant.shop_price),
  cost_price: own(variant.cost_price),
  vip_price: variant.vip_prices.length ? writeList(variant.vip_prices.map(({ rank, price }) => [rank, yuan(price)])) : null,
  sort: variant.sort,
  is_on_sale: variant.is_on_sale,
})

const products = jsonRecords(
  {
    goods_attr_id: required(id(), '规格'),
    product_sn: text('货号', { max: 50 }),
    merchant_number: text('条形码', { max: 50 }),
    product_number: atLeast(0, number, '库存'),
    in_price: price('线上进货价'),
    shop_price: price('零售价'),
    cost_price: price('成本价'),
    sort: (value, name) => Math.trunc(atLeast(0, number, '排序')(value, name)),
    is_on_sale: (value, name) => (value === true || text()(value, name) === '1' ? 1 : 0),
  },
  '货品',
)

export default {
  // The newest comes last, whatever its place in the shop: the page adds the last row to those on the screen.
  '/api/goods/product_list': endpoint('goods.read', { goods_id: id() }, ({ goods_id }, { records }) =>
    rows(
      records
        .find(Variants, { where: { goods_id, attr_value: { not: '' } }, order: ['id'] })
        .map((variant) => productRow(records, variant)),
    ),
  ),

  '/api/goods/add_goods_attr': writing(
    'goods.write',
    '添加商品规格',
    { goods_id: id(), attr_id: id(), attr_value: required(text('规格名称', { max: 50 }), '规格名称') },
    ({ goods_id, attr_value }, { records }) => {
      const goods = records.need(GoodsItems, goods_id)
      if (!goods.goods_type) refuse('请先在商品信息里选择规格类型')
      addSpecification(records, goods_id, attr_value)
      return done('添加成功')
    },
  ),

  '/api/goods/goods_attr_remove': writing('goods.write', '删除商品规格', { id: id() }, (sent, { records }) => {
    removeSpecification(records, variantOf(records, sent.id))
    return done('删除成功')
  }),

  '/api/goods/product_remove': writing('goods.write', '删除货品', { id: id() }, (sent, { records }) => {
    removeProduct(records, variantOf(records, sent.id))
    return done('删除成功')
  }),

  '/api/goods/delete_product_vip': writing('goods.write', '清除货品个性价格', { product_id: id() }, ({ product_id }, { records }) => {
    variantOf(records, product_id)
    records.change(Variants, product_id, { vip_prices: [] })
    return done('清除成功')
  }),

  '/api/goods/product_add_execute': writing(
    'goods.write',
    '保存商品的货品',
    { goods_id: id(), product_list: products },
    ({ goods_id, product_list }, { records }) => {
      for (const { goods_attr_id, ...product } of product_list) {
        if (variantOf(records, goods_attr_id).goods_id !== goods_id) refuse('规格不属于该商品')
        records.change(Variants, goods_attr_id, { ...product, is_product: 1 })
      }
      return done('保存成功')
    },
  ),
}
