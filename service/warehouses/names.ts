// Stock rows and documents keep ids; lists find them by the names of their goods, and show those names.
import { REMOVED_WAREHOUSE } from '@/contract/warehouses'
import { GoodsItems, Variants } from '../books/tables/goods'
import { type StoredStock, Warehouses } from '../books/tables/stock'
import { among, type Records } from '../core/store'

type OfGoods = Pick<StoredStock, 'gid' | 'goods_attr'>

/** The condition for records of goods whose name and specification hold these texts. */
export const ofGoods = (goods_name: string, attr_value = '') => ({
  gid: goods_name ? among(GoodsItems, 'id', { goods_name: { has: goods_name } }) : undefined,
  goods_attr: attr_value ? among(Variants, 'id', { attr_value: { has: attr_value } }) : undefined,
})

/** Reads the names for a page of records at once. */
export function namesOf(records: Records, page: OfGoods[]) {
  const named = (field: keyof OfGoods) => ({ where: { id: page.map((each) => each[field]) } })
  const items = new Map(records.find(GoodsItems, named('gid')).map((each) => [each.goods_id, each]))
  const variants = new Map(records.find(Variants, named('goods_attr')).map((each) => [each.goods_attr_id, each]))
  const warehouses = new Map(records.find(Warehouses).map((each) => [each.w_id, each.w_name]))
  return {
    warehouse: (wid: number) => warehouses.get(wid) ?? REMOVED_WAREHOUSE,
    goods({ gid, goods_attr }: OfGoods) {
      const { goods_name = '', goods_sn = '', goods_thumb = '', unit = '' } = items.get(gid) ?? {}
      const { attr_value = '', product_sn = '' } = variants.get(goods_attr) ?? {}
      return { goods_id: gid, goods_name, goods_sn, goods_thumb, unit, goods_attr, goods_attr_name: attr_value, product_sn }
    },
  }
}
