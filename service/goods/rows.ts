// How goods, units and stock leave the service: amounts as yuan texts.
import { type GoodsRecord, GRADE_PRICE_KEYS, type GradePriceKey } from '@/contract/goods'
import { addNumbers, plainNumber, yuan } from '@/contract/money'
import { type Goods, purchasePrice, type Unit, type Variant } from '../books/tables/goods'
import { StockRows, type StoredStock, Warehouses } from '../books/tables/stock'
import type { Call } from '../core/endpoints'
import { CustomerPrices } from './tables'

export const unitRows = (units: Unit[]) =>
  units.map(({ unit_name, unit_ratio, unit_price }) => ({ unit_name, unit_ratio: plainNumber(unit_ratio), unit_price: yuan(unit_price) }))

/** The units that a specification is sold in beside its base unit. */
export const extraUnits = (goods: Goods, variant?: Variant) => variant?.unit_list ?? goods.unit_list

/** Every unit to choose from, the base unit first. */
export const allUnits = (goods: Goods, variant?: Variant) =>
  unitRows([{ unit_name: goods.unit, unit_ratio: 1, unit_price: variant?.shop_price || goods.shop_price }, ...extraUnits(goods, variant)])

/** What lies in all warehouses together, and what documents hold of it. */
export const stockOf = ({ records }: Pick<Call, 'records'>, where: { gid: number } | { goods_attr: number }) =>
  addNumbers(records.sum(StockRows, 'goods_number', where))
export const heldOf = ({ records }: Pick<Call, 'records'>, where: { goods_attr: number }) =>
  addNumbers(records.sum(StockRows, 'reviewed_number', where))

export function goodsRow(call: Pick<Call, 'records'>, goods: Goods): GoodsRecord {
  const { grade_prices, supplier_cat_id, ...rest } = goods
  return {
    ...rest,
    // pickers tell their rows apart by this name
    id: goods.goods_id,
    shop_price: yuan(goods.shop_price),
    in_price: yuan(goods.in_price),
    market_price: yuan(goods.market_price),
    ...(Object.fromEntries(GRADE_PRICE_KEYS.map((key, at) => [key, grade_prices[at] ? yuan(grade_prices[at]) : ''])) as Record<
      GradePriceKey,
      string
    >),
    supplier_cat_id: supplier_cat_id.join(','),
    unit_list: allUnits(goods),
    w_number: stockOf(call, { gid: goods.goods_id }),
    // What was typed into the form counts first.
    integral: Number(goods.rank_integral) || goods.integral,
  }
}

/** The specifications of a goods item; one without any has none. */
export const specificationRows = (goods: Goods, variants: Variant[]) =>
  variants
    .filter(({ attr_value }) => attr_value)
    .map(({ goods_attr_id, attr_value, shop_price }) => ({ goods_attr_id, attr_value, attr_price: yuan(shop_price || goods.shop_price) }))

/** What the customer paid last for these specifications, by their ids. */
export const lastPaid = ({ records }: Pick<Call, 'records'>, customer_id: number, goods_attr: number[]) =>
  new Map(
    (customer_id ? records.find(CustomerPrices, { where: { customer_id, goods_attr } }) : []).map((each) => [
      each.goods_attr,
      yuan(each.price),
    ]),
  )

/** A stock row with everything that a document line takes from it. */
export function stockRows(call: Call, found: { row: StoredStock; goods: Goods; variant: Variant }[], customer_id = 0) {
  const { records } = call
  const names = new Map(records.find(Warehouses).map(({ w_id, w_name }) => [w_id, w_name]))
  const paid = lastPaid(
    call,
    customer_id,
    found.map(({ row }) => row.goods_attr),
  )
  return found.map(({ row, goods, variant }) => {
    const in_price = purchasePrice(goods, variant)
    return {
      id: row.id,
      gid: row.gid,
      goods_id: row.gid,
      wid: row.wid,
      w_name: names.get(row.wid) ?? '',
      goods_attr: row.goods_attr,
      attr_value: variant.attr_value,
      product_id: variant.is_product ? variant.goods_attr_id : 0,
      goods_name: goods.goods_name,
      goods_sn: goods.goods_sn,
      goods_thumb: goods.goods_thumb,
      unit: goods.unit,
      unit_list: allUnits(goods, variant),
      shop_price: yuan(variant.shop_price || goods.shop_price),
      last_price: paid.get(row.goods_attr) ?? yuan(row.last_price || in_price),
      came_at: row.last_price ? yuan(row.last_price) : '',
      last_sale_price: paid.get(row.goods_attr) ?? '',
      in_price: yuan(in_price),
      // What was free costs nothing, whatever the card says.
      cost_price: yuan(row.goods_number > 0 ? row.cost_price : row.cost_price || in_price),
      goods_number: row.goods_number,
      reviewed_number: row.reviewed_number,
      moved: row.moved ?? 0,
      is_on_sale: goods.is_on_sale && variant.is_on_sale,
    }
  })
}
