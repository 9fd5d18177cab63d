// What other merchants of the same city have on sale.
import type { AreaGoods } from '@/contract/goods-offers'
import { type Warehouse, Warehouses } from '@/service/books/tables/stock'
import { type Call, endpoint, rows } from '@/service/core/endpoints'
import { id, text } from '@/service/core/fields'
import { paging } from '@/service/core/paging'
import { Companies } from '@/service/core/session'
import { holds } from '@/service/core/store'
import { GoodsItems } from '../../books/tables/goods'
import { Brands } from '../tables'
import { publicPhone } from '@/service/storefront/public-phone'

/** A merchant stands where its main warehouse does. */
const cityOf = ({ region }: Pick<Warehouse, 'region'>) => region.split(',')[1]

function neighbours({ records, service }: Call) {
  const own = records.first(Warehouses, { ismain: 1 })
  if (!own || !cityOf(own)) return []
  const main = service.store.everywhere().find(Warehouses, { where: { ismain: 1 }, order: ['id'] })
  return main
    .filter((each) => each.company !== records.company && cityOf(each) === cityOf(own))
    .map(({ company, region_name, region_address }) => ({
      supplier_id: company,
      supplier_name: service.store.company(0).get(Companies, company)?.supplier_name ?? '',
      tel: publicPhone(service.store.company(company)),
      address: region_name + region_address,
    }))
}

export default {
  '/api/goods/area_supplier': endpoint('goods.read', {}, (_, call) =>
    rows(neighbours(call).map(({ supplier_id, supplier_name }) => ({ supplier_id, supplier_name }))),
  ),

  '/api/goods/goods_proxy': endpoint(
    'goods.read',
    { page: paging(), supplier_id: id(), brand_id: id(), goods_name: text(), goods_attr: text() },
    ({ page, supplier_id, brand_id, goods_name, goods_attr }, call) => {
      const { store } = call.service
      const merchants = new Map(neighbours(call).map((each) => [each.supplier_id, each]))
      const conditions = ['goods.company IN (SELECT value FROM json_each(?))', 'goods.is_delete = 0', 'goods.is_on_sale = 1']
      const values: (string | number)[] = [
        JSON.stringify(supplier_id ? [supplier_id].filter((each) => merchants.has(each)) : [...merchants.keys()]),
      ]
      const add = (condition: string, value: string) => {
        conditions.push(condition)
        values.push(value)
      }
      // Every merchant keeps brands of its own: they are the same where their names are.
      if (brand_id) {
        const { brand_name = '' } = call.records.get(Brands, brand_id) ?? {}
        add('goods.brand_id IN (SELECT id FROM brands WHERE brand_name = ?)', brand_name)
      }
      if (goods_name) add(holds('goods.goods_name'), goods_name)
      if (goods_attr)
        add(`EXISTS (SELECT 1 FROM variants WHERE company = goods.company AND goods_id = goods.id AND ${holds('attr_value')})`, goods_attr)
      const ids = store
        .statement(`SELECT id FROM goods WHERE ${conditions.join(' AND ')} ORDER BY +id DESC LIMIT ? OFFSET ?`)
        .pluck()
        .all(...values, page.limit, page.offset) as number[]
      const found = store.everywhere().find(GoodsItems, { where: { goods_id: ids } })
      return rows(
        found.map((goods): AreaGoods => {
          const { supplier_name, tel, address } = merchants.get(goods.company)!
          return { id: goods.goods_id, supplier_name, tel, goods_name: goods.goods_name, address }
        }),
      )
    },
  ),
}
