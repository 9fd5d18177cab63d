import { expect, test } from 'vitest'
import { Suppliers } from '../books/tables/parties'
import { Brands } from '../goods/tables'
import { ask, records } from '../sales-orders/fixture'

interface Offered {
  id: number
  goods_name: string
  goods_number: number
}

test('only a supplier who agreed shows goods, and those of its own catalogue', () => {
  const find = (fields: object) => ask<Offered[]>('/api/suppliers/search_scm_goods', { page: 1, ...fields })
  const [agreed, other] = [2, 0].map((is_scm) => records.find(Suppliers).find((each) => each.is_scm === is_scm)!.suppliers_id)
  const { data } = find({ suppliers_id: agreed })
  expect(data[0]).toMatchObject({ goods_name: '绿豆粉丝', c_shop_price: '6.00', unit_list: [{ unit_name: '包' }, { unit_name: '箱' }] })
  expect(data.every(({ goods_number }) => goods_number > 0)).toBe(true)
  const { brand_id } = records.first(Brands, { brand_name: '绿源' })!
  expect(find({ suppliers_id: agreed, brand_id }).data.map(({ goods_name }) => goods_name)).toEqual(['玉米胚芽油', '泰国茉莉香米'])
  expect(find({ suppliers_id: other })).toMatchObject({ status: -1 })
})
