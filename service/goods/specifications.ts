// A goods item always has a variant that carries its stock; the one of an item without specifications has no text.
import { isStocked, stockRowOf } from '../books/stock'
import { type Variant, Variants } from '../books/tables/goods'
import { Warehouses } from '../books/tables/stock'
import { refuse } from '../core/fields'
import { type Kind, kinds } from '../core/kinds'
import type { Records } from '../core/store'

/** Without prices and units of its own, it has those of its goods. */
const AS_GOODS = { shop_price: 0, in_price: 0, cost_price: 0, vip_prices: [], unit_list: undefined } satisfies Partial<Variant>

/** What a specification loses together with its product. */
const NO_PRODUCT = {
  ...AS_GOODS,
  is_product: 0,
  merchant_number: '',
  product_sn: '',
  product_number: 0,
  sort: 0,
} satisfies Partial<Variant>

/** The main warehouse lists it from the start, with nothing there, so that it can be ordered before it arrives. */
export function addVariant(records: Records, goods_id: number, attr_value: string) {
  const { goods_attr_id } = records.add(Variants, { goods_id, attr_value, ...NO_PRODUCT, is_on_sale: 1 })
  const main = records.first(Warehouses, { ismain: 1 })
  if (main) stockRowOf(records, { wid: main.w_id, gid: goods_id, goods_attr: goods_attr_id })
}

/** The first specification takes over what lies in stock without one. */
export function addSpecification(records: Records, goods_id: number, attr_value: string) {
  const variants = records.find(Variants, { where: { goods_id } })
  if (variants.some((each) => each.attr_value === attr_value)) refuse(`规格“${attr_value}”已存在`)
  const plain = variants.find((each) => !each.attr_value)
  if (plain) records.change(Variants, plain.goods_attr_id, { attr_value })
  else addVariant(records, goods_id, attr_value)
}

function refuseIfStocked(records: Records, { goods_attr_id: goods_attr, attr_value }: Variant) {
  if (isStocked(records, { goods_attr })) refuse(`规格“${attr_value}”还有库存，或有未发货的订单，不能删除`)
}

/**
 * The last specification gives back what the first one took over, its barcode too, unless that would change the price or the units of what
 * lies in stock.
 */
function removeLast(records: Records, variant: Variant): boolean {
  const { goods_attr_id, goods_id, shop_price, in_price, cost_price, vip_prices, unit_list } = variant
  if (records.count(Variants, { goods_id }) > 1) return false
  if (shop_price || in_price || cost_price || vip_prices.length || unit_list) refuseIfStocked(records, variant)
  records.change(Variants, goods_attr_id, { ...AS_GOODS, attr_value: '', is_on_sale: 1 })
  return true
}

/** The specification stays, without a product of its own. */
export function removeProduct(records: Records, variant: Variant) {
  if (removeLast(records, variant)) return
  refuseIfStocked(records, variant)
  records.change(Variants, variant.goods_attr_id, { ...NO_PRODUCT, is_on_sale: 0 })
}

export function removeSpecification(records: Records, variant: Variant) {
  const { goods_attr_id, attr_value } = variant
  if (removeLast(records, variant)) return
  refuseIfStocked(records, variant)
  // What was sold may come back, and what was ordered may arrive: whatever a document names needs its place in stock.
  const documents = [...kinds.values()].filter(({ namesGoods }) => namesGoods) as Kind<object, 'id', 'goods_attr'>[]
  if (documents.some((lines) => records.first(lines, { goods_attr: goods_attr_id })))
    refuse(`规格${attr_value}已经开过单，不能删除，可以下架`)
  records.remove(Variants, goods_attr_id)
}
