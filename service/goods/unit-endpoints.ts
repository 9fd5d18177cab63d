// The units in which goods are sold beside their base unit: of a goods item, or of one of its specifications.
import { plainNumber, readNumber, toFen } from '@/contract/money'
import { writeList } from '@/contract/underscore-list'
import { type Goods, GoodsItems, type Unit, type Variant, Variants } from '../books/tables/goods'
import { type Call, done, endpoint, found, writing } from '../core/endpoints'
import { id, records as listOf, refuse, required } from '../core/fields'
import { allUnits, extraUnits, unitRows } from './rows'

/** Units as they are typed, checked. */
function readUnits(rows: Record<'unit_name' | 'unit_ratio' | 'unit_price', string>[]): Unit[] {
  const units = rows.map((row) => {
    const unit_name = row.unit_name.trim() || refuse('单位名称不能为空')
    const unit_ratio = readNumber(row.unit_ratio) ?? 0
    const price = readNumber(row.unit_price)
    if (unit_ratio <= 0) refuse(`“${unit_name}”的换算率必须大于0`)
    if (price === undefined || price < 0) refuse(`“${unit_name}”的价格不正确`)
    return { unit_name, unit_ratio, unit_price: toFen(price) }
  })
  const names = units.map(({ unit_name }) => unit_name)
  const twice = names.find((name, at) => names.indexOf(name) !== at)
  return twice ? refuse(`单位“${twice}”重复了`) : units
}

/** A goods item, and the specification that is meant where one is. */
function ownerOf({ records }: Call, goods_id: number, product_id: number) {
  const goods = records.need(GoodsItems, goods_id)
  const variant = product_id ? records.get(Variants, product_id) : undefined
  if (product_id && variant?.goods_id !== goods_id) refuse('没有找到货品')
  return { goods, variant }
}

function productOf({ records }: Call, product_id: number) {
  const variant = records.need(Variants, product_id, '没有找到货品')
  return { goods: records.get(GoodsItems, variant.goods_id)!, variant }
}

/** In the log. */
const calledBy = ({ goods_name }: Goods, variant?: Variant) => [goods_name, variant?.attr_value].filter(Boolean).join(' ')

const owner = { goods_id: required(id(), '商品'), product_id: id() }

export default {
  '/api/goods/ratio_list': endpoint('anyone', owner, ({ goods_id, product_id }, call) => {
    const { goods, variant } = ownerOf(call, goods_id, product_id)
    return found({ unit_list: unitRows(extraUnits(goods, variant)), base: allUnits(goods, variant)[0] })
  }),
  '/api/goods/set_ratio': writing(
    'goods.write',
    '设置商品单位',
    { ...owner, ratio: listOf(['unit_name', 'unit_ratio', 'unit_price'], '单位') },
    ({ goods_id, product_id, ratio }, call) => {
      const { goods, variant } = ownerOf(call, goods_id, product_id)
      call.about(calledBy(goods, variant))
      const unit_list = readUnits(ratio)
      if (product_id) call.records.change(Variants, product_id, { unit_list })
      else call.records.change(GoodsItems, goods_id, { unit_list })
      return done('添加单位成功', 0)
    },
  ),

  /** The same units as one text, led by the base unit. */
  '/api/goods/get_product_ratio': endpoint('goods.read', { product_id: id() }, ({ product_id }, call) => {
    const { goods, variant } = productOf(call, product_id)
    return found(
      writeList(allUnits(goods, variant).map(({ unit_name, unit_ratio, unit_price }) => [unit_name, unit_ratio, plainNumber(unit_price)])),
    )
  }),
  '/api/goods/set_product_ratio': writing(
    'goods.write',
    '设置货品单位',
    { product_id: id(), product_ratio: listOf(['unit_name', 'unit_ratio', 'unit_price'], '单位') },
    ({ product_id, product_ratio: [base, ...extra] }, call) => {
      const { goods, variant } = productOf(call, product_id)
      call.about(calledBy(goods, variant))
      if (base && base.unit_name !== goods.unit) refuse('基础单位已改变，请重新打开本页')
      const unit_list = readUnits(extra)
      if (extra.some(({ unit_name }) => unit_name === goods.unit)) refuse(`“${goods.unit}”是基础单位，不能再作辅助单位`)
      call.records.change(Variants, product_id, { unit_list })
      return done('保存成功')
    },
  ),
}
