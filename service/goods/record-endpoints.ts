// One goods item: read, written, put on and off sale, into the bin and out of it.
import { GOODS_TYPES, GRADE_PRICE_KEYS, type GradePriceKey, VOLUME_UNITS, WEIGHT_UNITS } from '@/contract/goods'
import { ROUTE_GOODS } from '@/contract/hotels'
import { plainNumber, readNumber, yuan } from '@/contract/money'
import { writeList } from '@/contract/underscore-list'
import { isStocked } from '../books/stock'
import { GONE, type Goods, GoodsItems, Variants } from '../books/tables/goods'
import { Suppliers } from '../books/tables/parties'
import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import {
  day,
  type Field,
  given,
  id,
  ids,
  longText,
  number,
  oneOf,
  optional,
  price,
  records as listOf,
  refuse,
  required,
  text,
} from '../core/fields'
import { askForSecond, refuseUnknown, SECOND_OF_NAME } from '../core/references'
import type { Records } from '../core/store'
import { onOrder } from '../purchasing/lines'
import { setMainPicture } from './album'
import { addGoods } from './new-goods'
import { allUnits, goodsRow, specificationRows, stockOf } from './rows'
import { Brands, GoodsCategories, ShopCategories } from './tables'

const flag: Field<number | undefined> = optional((value, name) => Number(oneOf(['', '0', '1'])(value, name)))

/** A figure that may stay empty, kept as it was typed. */
const figure = (label: string) =>
  optional((value) => {
    const typed = text(label)(value, label)
    if (typed && !((readNumber(typed) ?? -1) >= 0)) refuse(`${label}必须是不小于0的数字`)
    return plainNumber(typed)
  })

const count = (label: string) => optional((value) => Number(figure(label)(value ?? '', label)))

/** Quantities from which another price holds. */
const ladder = (label: string) =>
  optional((value) => {
    const steps = listOf(['number', 'price'], label)(value, label).filter((step) => step.number || step.price)
    for (const step of steps) {
      if (!((readNumber(step.number) ?? 0) > 0)) refuse(`${label}的数量必须大于0`)
      if (!((readNumber(step.price) ?? -1) >= 0)) refuse(`${label}的价格不正确`)
    }
    return writeList(steps.map((step) => [step.number, step.price]))
  })

/** Prices are kept in fen. One with more digits is not rounded behind the user's back. */
const typedPrice = (label: string) =>
  optional((value, name) => {
    const fen = price(label)(value, name)
    return (number(label)(value, name) ?? 0) === fen / 100 ? fen : refuse(`${label}最多两位小数`)
  })

const record = {
  goods_name: required(text('商品名称', { max: 100 }), '商品名称'),
  brand_id: optional(id()),
  goods_sn: optional(text('货号', { max: 50 })),
  is_snew: flag,
  is_sbest: flag,
  is_shot: flag,
  is_on_sale: flag,
  shop_price: typedPrice('零售价'),
  in_price: typedPrice('进货价'),
  market_price: typedPrice('市场价'),
  unit: optional(text('基础单位', { max: 10 })),
  goods_weight: figure('重量'),
  weight_unit: optional(oneOf(['', ...WEIGHT_UNITS], '重量单位')),
  is_alone_sale: flag,
  is_shipping: flag,
  goods_number: count('虚拟库存'),
  warn_number: count('库存预警值'),
  buymax: figure('限购数量'),
  buymax_start_date: optional(day('限购开始日期')),
  buymax_end_date: optional(day('限购结束日期')),
  goods_type: optional((value, name) => Number(oneOf(['', ...Object.values(GOODS_TYPES).map(String)], '规格类型')(value, name))),
  rank_integral: figure('积分'),
  goods_desc: optional(longText('商品描述')),
  is_warranty: flag,
  goods_nature: optional(oneOf(['1', ROUTE_GOODS], '商品性质')),
  seller_note: optional(text('商家备注')),
  volume: figure('体积'),
  volume_unit: optional(oneOf(['', ...VOLUME_UNITS], '体积单位')),
  cat_id: optional(id()),
  suppliers_id: optional(id()),
  price_ladder: ladder('阶梯价'),
  price_ladder_2: ladder('第二阶梯价'),
  promote_start_date: optional(day('促销开始日期')),
  promote_end_date: optional(day('促销结束日期')),
}

const gradePrices = Object.fromEntries(GRADE_PRICE_KEYS.map((key) => [key, typedPrice('星级客户价')])) as Record<
  GradePriceKey,
  Field<number | undefined>
>

function refuseCodeInUse(records: Records, goods_sn: string, goods_id: number) {
  const other = goods_sn ? records.first(GoodsItems, { goods_sn, id: { not: goods_id }, is_delete: { below: GONE } }) : undefined
  if (other) refuse(`货号“${goods_sn}”已用于${other.is_delete ? '回收站里的' : ''}“${other.goods_name}”`)
}

function goodsOf(records: Records, goods_id: number): Goods {
  const goods = records.get(GoodsItems, goods_id)
  return goods && goods.is_delete !== GONE ? goods : refuse('没有找到商品')
}

export default {
  '/api/goods/goods_info': endpoint('goods.read', { goods_id: id() }, ({ goods_id }, { records }) => {
    const goods = goodsOf(records, goods_id)
    const variants = records.find(Variants, { where: { goods_id }, order: ['id'] })
    const on_order = onOrder(records, { goods_id })
    const own_prices = variants
      .filter(({ attr_value, shop_price }) => attr_value && shop_price)
      .map(({ attr_value, shop_price }) => ({ attr_value, shop_price: yuan(shop_price) }))
    return found({ ...goodsRow({ records }, goods), goods_attr: specificationRows(goods, variants), own_prices, on_order })
  }),

  '/api/goods/goods_attr_info': endpoint('anyone', { goods_id: id() }, ({ goods_id }, { records }) => {
    const goods = goodsOf(records, goods_id)
    const variants = records.find(Variants, { where: { goods_id, attr_value: { not: '' } }, order: ['id'] })
    return rows(
      variants.map((variant) => ({
        goods_attr_id: variant.goods_attr_id,
        goods_attr_name: variant.attr_value,
        unit_list: allUnits(goods, variant),
        goods_number: stockOf({ records }, { goods_attr: variant.goods_attr_id }),
      })),
    )
  }),

  '/api/goods/add_edit_goods': writingOnce(
    'goods.write',
    addOrEdit('商品'),
    {
      goods_id: id(),
      ...record,
      ...gradePrices,
      supplier_cat_id: optional(ids('店内分类')),
      goods_thumb: optional(text('商品图片')),
      ...SECOND_OF_NAME,
    },
    ({ goods_id, goods_thumb, supplier_cat_id, second_of_name, ...sent }, { records }) => {
      const before = goods_id ? goodsOf(records, goods_id) : undefined
      const { goods_name } = sent
      refuseCodeInUse(records, sent.goods_sn ?? '', goods_id)
      refuseUnknown(records, Brands, '品牌', sent.brand_id, before?.brand_id)
      refuseUnknown(records, GoodsCategories, '商品分类', sent.cat_id, before?.cat_id)
      refuseUnknown(records, ShopCategories, '店内分类', supplier_cat_id, before?.supplier_cat_id)
      refuseUnknown(records, Suppliers, '供货商', sent.suppliers_id, before?.suppliers_id)
      const prices = GRADE_PRICE_KEYS.map((key, at) => sent[key] ?? before?.grade_prices[at] ?? 0)
      for (const key of GRADE_PRICE_KEYS) delete sent[key]
      const changes: Partial<Goods> = { ...given({ ...sent, supplier_cat_id }), grade_prices: prices }
      if (changes.unit === '') changes.unit = '个'
      if (before && before.goods_name !== sent.goods_name) changes.renamed = 1
      if (
        before &&
        changes.unit &&
        changes.unit !== before.unit &&
        (isStocked(records, { gid: goods_id }) || onOrder(records, { goods_id }))
      )
        refuse(`“${before.goods_name}”还有按${before.unit}计数的库存，或有未发货的订单、未到货的采购，不能更换基础单位`)
      if (before?.goods_type && changes.goods_type === GOODS_TYPES.none && records.first(Variants, { goods_id, attr_value: { not: '' } }))
        refuse('商品还有规格，不能改为无规格。请先在“规格列表”里删除规格')
      const { promote_start_date: start, promote_end_date: end } = { ...before, ...changes }
      changes.is_promote = start || end ? 1 : 0

      if (second_of_name === '' && goods_name !== before?.goods_name && records.first(GoodsItems, { goods_name, is_delete: 0 }))
        askForSecond('商品', goods_name)
      const saved = before ? records.change(GoodsItems, goods_id, changes)! : addGoods(records, { ...changes, goods_name: sent.goods_name })
      if (goods_thumb !== undefined) setMainPicture(records, saved.goods_id, goods_thumb)
      return done(before ? '修改成功' : '添加成功', 1, { goods_id: saved.goods_id })
    },
  ),

  '/api/goods/update_goods': writing(
    'goods.write',
    ({ is_delete, is_on_sale }) =>
      is_delete ? (is_delete === '1' ? '删除商品' : '还原商品') : is_on_sale === '1' ? '上架商品' : '下架商品',
    { goods_id: id(), is_on_sale: oneOf(['', '0', '1']), is_delete: oneOf(['', '0', '1']) },
    ({ goods_id, is_on_sale, is_delete }, { records }) => {
      goodsOf(records, goods_id)
      records.change(
        GoodsItems,
        goods_id,
        given({ is_on_sale: is_on_sale ? Number(is_on_sale) : undefined, is_delete: is_delete ? Number(is_delete) : undefined }),
      )
      if (is_delete) return done(is_delete === '1' ? '删除成功' : '还原成功', 0)
      return done(is_on_sale === '1' ? '上架成功' : '下架成功', 0)
    },
  ),
}
