// What a supplier who sells on this platform too offers for direct purchase: the goods of that company's own catalogue.
import { yuan } from '@/contract/money'
import { DIRECT_STATE } from '@/contract/suppliers'
import { Suppliers } from '../books/tables/parties'
import { Warehouses } from '../books/tables/stock'
import { endpoint, rows } from '../core/endpoints'
import { id, refuse, text } from '../core/fields'
import { paging } from '../core/paging'
import { allUnits, stockOf } from '../goods/rows'
import { findOnSale } from '../goods/search'
import { Brands } from '../goods/tables'

export default {
  '/api/suppliers/search_scm_goods': endpoint(
    'anyone',
    { goods_name: text(), brand_id: id(), goods_attr: text(), page: paging(20), suppliers_id: id('供货商') },
    ({ brand_id, page, suppliers_id, ...filter }, call) => {
      const supplier = call.records.need(Suppliers, suppliers_id, '请先选择供货商')
      if (supplier.is_scm !== DIRECT_STATE.agreed) refuse(`${supplier.suppliers_name}还没有同意直采`)
      const theirs = { ...call, records: call.service.store.company(supplier.to_supplier_id) }
      // Each company keeps brands of its own: they are the same where their names are.
      const { brand_name = '' } = (brand_id && call.records.get(Brands, brand_id)) || {}
      const brand = brand_id ? theirs.records.first(Brands, { brand_name }) : undefined
      if (brand_id && !brand) return rows([])
      const wid = theirs.records.first(Warehouses, { ismain: 1 })?.w_id ?? 0
      const offered = findOnSale(theirs, { ...filter, brand_id: brand?.brand_id }, page)
      return rows(
        offered.map(({ goods, variant }) => ({
          id: variant.goods_attr_id,
          goods_id: goods.goods_id,
          goods_name: goods.goods_name,
          goods_sn: goods.goods_sn,
          goods_thumb: goods.goods_thumb,
          goods_attr_id: variant.goods_attr_id,
          attr_value: variant.attr_value,
          unit: goods.unit,
          unit_list: allUnits(goods, variant),
          shop_price: yuan(goods.shop_price),
          c_shop_price: yuan(variant.shop_price || goods.shop_price),
          goods_number: stockOf(theirs, { goods_attr: variant.goods_attr_id }),
          wid,
        })),
      )
    },
  ),
}
