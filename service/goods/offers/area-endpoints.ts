// What other merchants of the same city have on sale.
import type { AreaGoods } from '@/contract/goods-offers'
import { type Warehouse, Warehouses } from '@/service/books/tables/stock'
import { type Call, endpoint, rows } from '@/service/core/endpoints'
import { id, text } from '@/service/core/fields'
import { pageOf, paging } from '@/service/core/paging'
import { Companies } from '@/service/core/session'
import { among, type Where } from '@/service/core/store'
import { GoodsItems, Variants } from '../../books/tables/goods'
import { Brands } from '../tables'
import { publicPhone } from '@/service/storefront/public-phone'

/** A merchant stands where its main warehouse does. */
const cityOf = ({ region }: Pick<Warehouse, 'region'>) => region.split(',')[1]

/**
 * Finds the merchants of the same city through their main warehouses. The city is the second part
 * of the region, so a region of 5,52,520 stands for city 52.
 */
function neighbours({ records, service }: Call) {
  const own = records.first(Warehouses, { ismain: 1 })
  // Without a city of our own there are no neighbours. If this check were dropped, two regions
  // without a city would compare as equal.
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
      // Every merchant keeps brands of its own: they are the same where their names are.
      const { brand_name = '' } = call.records.get(Brands, brand_id) ?? {}
      // A brand_id means something only within one merchant, so the name is looked up in our
      // records and matched to brands in those of each neighbour. Filters left blank become
      // undefined.
      const where: Where<typeof GoodsItems> = {
        is_delete: 0,
        is_on_sale: 1,
        goods_name: { has: goods_name },
        brand_id: brand_id ? among(Brands, 'brand_id', { brand_name }) : undefined,
        goods_id: goods_attr ? among(Variants, 'goods_id', { attr_value: { has: goods_attr } }) : undefined,
      }
      // One merchant alone might fill the page and all those before it. For offset 20 and limit
      // 10, up to 30 items are therefore read from each.
      const found = neighbours(call)
        .filter((merchant) => !supplier_id || merchant.supplier_id === supplier_id)
        .flatMap(({ supplier_id: company, supplier_name, tel, address }) =>
          call.records
            .of(company)
            .find(GoodsItems, { where, limit: page.offset + page.limit })
            .map(({ goods_id, goods_name }): AreaGoods => ({ id: goods_id, supplier_name, tel, goods_name, address })),
        )
      // The lists of the merchants are merged and sorted by falling id before the page is cut,
      // since a cut made earlier would depend on the order of merchants.
      return rows(
        pageOf(
          found.sort((one, other) => other.id - one.id),
          page,
        ),
      )
    },
  ),
}
