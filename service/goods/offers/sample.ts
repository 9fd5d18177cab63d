// Some goods for points, some marked down, some that were lacking, and what members offer.
import type { DiscountGoodsLine, ExchangeGoodsLine, GoodsBookingLine } from '@/contract/goods-offers'
import { toFen, yuan } from '@/contract/money'
import { receiveStock } from '@/service/books/stock'
import { Warehouses } from '@/service/books/tables/stock'
import { clock } from '@/service/core/clock'
import { MOVED_IN, type Sample } from '@/service/core/sample'
import { goodsPicture } from '@/service/core/static-pictures'
import { shenzhen } from '@/service/regions/shenzhen'
import { openCompany } from '@/service/sign-in/companies'
import { GoodsItems, Variants } from '../../books/tables/goods'
import { nextNumber } from '../../core/numbers'
import { ShopConfigs } from '@/service/storefront/tables'
import { Brands, GoodsCategories, ShopCategories } from '../tables'
import { Bookings, MemberOffers } from './tables'

export const needs = ['goods', 'sign-in']

const FOR_POINTS = [
  '蚝油',
  '抽取式面巾纸',
  '龙须挂面',
  '纯牛奶',
  '速溶咖啡',
  '海苔脆片',
  '洗洁精',
  '黑芝麻香油',
  '柠檬红茶',
  '鸡精',
  '饺子粉',
  '香辣火锅底料',
]
const MARKED_DOWN: Record<string, string> = {
  丝苗米: '外袋破损，米质完好',
  椰子汁: '箱角压扁，临期45天',
  即食燕麦片: '临期两个月',
  加厚垃圾袋: '包装受潮，九成新',
  干香菇: '碎菇较多',
}
// name | quantity | days ago | note | who missed it, where it was a customer
const LACKING = `
  五常稻花香米|12|0|福满园酒楼急要|
  四川红花椒|8|0|客户点名要新货|彭湘云
  纯牛奶|30|1||
  去头虾仁|15|2|周末宴席用|
  陈醋|24|3||林秀芳
  椰子汁|10|5|节前备货|
  牛肉丸|20|8||
  纯生啤酒|40|9|夜宵档加单|郭振华
  高粱白酒|6|12||
  番茄沙司|18|16||
  糯米|9|21|端午前备货|
  保鲜膜|12|28||苏婷`
const NEIGHBOURS = [
  {
    // one of the suppliers
    supplier_name: '金穗粮油集团有限公司',
    user_name: '金穗粮油',
    mobile_phone: '13711200101',
    service_phone: '13711200188',
    district: '南山区',
    region_address: '粮油批发市场A区12号',
    sells: ['大米', '食用油', '面粉面条'],
  },
  {
    supplier_name: '湾区调味品总汇',
    user_name: '湾区调味品',
    mobile_phone: '13600136002',
    service_phone: '13600136088',
    district: '罗湖区',
    region_address: '笋岗东路1002号',
    sells: ['调味酱料', '干货香料'],
  },
]
const SHELVES: Record<string, string[]> = { 今日特惠: ['粮油特惠', '冷冻特惠'], 餐饮常备: ['调味常备', '餐具纸品'] }
const FROM_MEMBERS = '自制辣椒油|油|28|1,手工红薯粉|粉|16.5|1,土蜂蜜|蜜|68|0,农家腊肠|肠|52|0'

export function make(sample: Sample) {
  const { records } = sample
  const chosen = (goods_name: string) => {
    const goods = records.first(GoodsItems, { goods_name })!
    const { goods_attr_id, attr_value, shop_price } = records.first(Variants, { goods_id: goods.goods_id }, ['id'])!
    return { goods_id: goods.goods_id, goods_attr_id, goods_name, attr_value, price: shop_price || goods.shop_price }
  }
  const add = (path: `/api/goods/add_${'exchange' | 'discount' | 'goods_booking'}`, goods_list: object[]) =>
    sample.ask(path, { goods_list: JSON.stringify(goods_list) })

  add(
    '/api/goods/add_exchange',
    FOR_POINTS.map((name, at): ExchangeGoodsLine => {
      const { goods_id, goods_attr_id, price } = chosen(name)
      return {
        goods_id,
        goods_attr_id,
        exchange_integral: Math.round(price / 10),
        is_hot: at % 4 ? '0' : '1',
        is_exchange: at === 5 ? '0' : '1',
      }
    }),
  )
  add(
    '/api/goods/add_discount',
    Object.entries(MARKED_DOWN).map(([name, mark]): DiscountGoodsLine => {
      const { goods_id, goods_attr_id, price } = chosen(name)
      return { goods_id, goods_attr_id, discount_price: yuan(Math.round(price * 0.7)), is_show: '1', mark }
    }),
  )
  for (const line of LACKING.trim().split('\n').reverse()) {
    const [name = '', goods_number = '', days, dispose_note = '', customer = ''] = line.trim().split('|')
    const { price: _, goods_attr_id, ...goods } = chosen(name)
    sample.daysAgo(Number(days), 15, () => {
      if (!customer) {
        const booking: GoodsBookingLine = { goods_id: goods.goods_id, goods_attr_id, goods_number, dispose_note }
        return add('/api/goods/add_goods_booking', [booking])
      }
      const wish = { type: 1, is_dispose: 0, user_id: 0, user_name: customer, booking_time: clock.now() }
      records.add(Bookings, { ...wish, ...goods, goods_attr: goods_attr_id, goods_number: Number(goods_number), dispose_note })
    })
  }
  for (const [shelf, below] of Object.entries(SHELVES)) {
    const { cat_id } = records.find(ShopCategories).find(({ cat_name }) => cat_name === shelf)!
    below.forEach((cat_name, at) => sample.ask('/api/Category/add_edit_cate', { cat_name, parent_id: cat_id, sort_order: at }))
  }
  const brands = records.find(Brands)
  for (const { supplier_name, service_phone, district, region_address, sells, ...founder } of NEIGHBOURS) {
    const { store } = sample.service
    const theirs = store.company(sample.daysAgo(MOVED_IN, 10, () => openCompany(store, supplier_name, founder)))
    theirs.change(ShopConfigs, theirs.first(ShopConfigs)!.id, { service_phone })
    const { w_id } = theirs.first(Warehouses)!
    theirs.change(Warehouses, w_id, { ...shenzhen(district), region_address })
    const keeper = sample.as(founder.user_name)
    const bill = { kind: 'warehousing', id: 0, sn: nextNumber(theirs, 'CP') } as const
    const brandIds = new Map(brands.map((brand) => [brand.brand_id, theirs.add(Brands, brand).brand_id]))
    const cat_id = records.find(GoodsCategories, { where: { any: sells.map((cat_name) => ({ cat_name })) } }).map((each) => each.cat_id)
    for (const each of records.find(GoodsItems, { where: { is_delete: 0, cat_id }, order: ['id'] })) {
      const own = { brand_id: brandIds.get(each.brand_id) ?? 0, cat_id: 0, supplier_cat_id: [], suppliers_id: 0 }
      const { goods_id } = theirs.add(GoodsItems, { ...each, ...own })
      for (const variant of records.find(Variants, { where: { goods_id: each.goods_id }, order: ['id'] })) {
        const { goods_attr_id } = theirs.add(Variants, { ...variant, goods_id })
        const quantity = 100 + 20 * (goods_attr_id % 30)
        const entry = {
          wid: w_id,
          gid: goods_id,
          goods_attr: goods_attr_id,
          quantity,
          value: quantity * (variant.in_price || each.in_price),
        }
        sample.daysAgo(60, 9, () => receiveStock(keeper, bill, entry))
      }
    }
  }
  for (const offer of FROM_MEMBERS.split(',')) {
    const [goods_name = '', sign = '', price, is_check] = offer.split('|')
    records.add(MemberOffers, {
      goods_name,
      goods_img: goodsPicture(sign),
      shop_price: toFen(price),
      is_check: Number(is_check),
      goods_id: 0,
    })
  }
}
