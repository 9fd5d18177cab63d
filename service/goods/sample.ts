// A food wholesaler's catalogue with stock and batches in its warehouses.
import { gradePrices } from '@/contract/goods'
import { toFen, yuan } from '@/contract/money'
import { receiveStock } from '../books/stock'
import { GoodsItems, type Unit, Variants } from '../books/tables/goods'
import { Suppliers } from '../books/tables/parties'
import { Warehouses } from '../books/tables/stock'
import { nextNumber } from '../core/numbers'
import { MOVED_IN, type Sample } from '../core/sample'
import { goodsPicture } from '../core/static-pictures'
import { setMainPicture } from './album'
import { freshGoods } from './new-goods'
import { Brands, GoodsCategories, ShopCategories } from './tables'

export const needs = ['suppliers', 'warehouses']

const BRANDS = ['金穗香', '海之味', '川岭红', '绿源', '老作坊', '晨露', '山里人家', '冰峰渔港', '清泉', '家乐净']

const CATEGORIES: Record<string, string[]> = {
  粮油米面: ['大米', '食用油', '面粉面条'],
  调味酱料: [],
  干货香料: [],
  酒水饮料: ['饮料', '酒类'],
  乳品冲调: [],
  休闲零食: [],
  冷冻食品: [],
  日用百货: [],
}

const SUPPLIERS: Record<string, string> = {
  大米: '金穗粮油集团有限公司',
  食用油: '福临门食用油华南总代理',
  面粉面条: '金穗粮油集团有限公司',
  调味酱料: '恒顺调味品经销部',
  干货香料: '北大荒杂粮直供站',
  饮料: '清泉饮料有限公司',
  酒类: '清泉饮料有限公司',
  乳品冲调: '雪山牧场乳业有限公司',
  休闲零食: '味之源休闲食品厂',
  冷冻食品: '海之鲜冷冻水产',
  日用百货: '万家洁日化用品有限公司',
}

// name | sign on the picture | brand | unit | price paid | price asked | bigger unit | specifications with their own prices
const GOODS: Record<string, string> = {
  大米: `
    东北长粒香大米|米|金穗香|袋|38.5|46||5kg/袋:20:24.5,10kg/袋:38.5:46,25kg/袋:92:108
    五常稻花香米|米|金穗香|袋|62|75||5kg/袋:36:43,10kg/袋:62:75
    泰国茉莉香米|米|绿源|袋|68|82|箱:2
    丝苗米|米|金穗香|袋|33|40.5|
    糯米|糯|山里人家|袋|27.5|34|`,
  食用油: `
    压榨菜籽油|油|老作坊|桶|56|68.5|箱:4|5L/桶:56:68.5,20L/桶:208:246
    一级大豆油|油|金穗香|桶|43.2|52|箱:4
    花生油|油|老作坊|桶|98|118|箱:4|
    玉米胚芽油|油|绿源|桶|52.8|64|箱:4
    黑芝麻香油|香|老作坊|瓶|11.8|15.5|箱:12`,
  面粉面条: `
    高筋面粉|面|金穗香|袋|78|92|
    饺子粉|面|金穗香|袋|21.5|26.8|
    龙须挂面|条|晨露|把|3.6|4.8|箱:20
    桂林米粉|粉|山里人家|包|5.2|7|箱:24
    绿豆粉丝|丝|山里人家|包|4.4|6|箱:30`,
  调味酱料: `
    特级生抽|抽|海之味|瓶|6.8|8.9|箱:12|500ml/瓶:6.8:8.9,1.9L/桶:16.5:21
    草菇老抽|抽|海之味|瓶|7.2|9.5|箱:12
    蚝油|蚝|海之味|瓶|8.6|11.2|箱:12
    陈醋|醋|老作坊|瓶|5.1|6.8|箱:12
    料酒|料|老作坊|瓶|4.9|6.5|箱:12
    郫县豆瓣酱|酱|川岭红|罐|9.4|12.5|箱:12
    香辣火锅底料|锅|川岭红|包|8.8|11.8|箱:30|微辣:8.8:11.8,中辣:8.8:11.8,特辣:9.2:12.4
    番茄沙司|茄|晨露|瓶|6.3|8.5|箱:12
    鸡精|鸡|海之味|袋|13.2|16.8|箱:10
    食用盐|盐|海之味|袋|1.6|2.2|箱:50`,
  干货香料: `
    四川红花椒|椒|川岭红|公斤|74|88|
    干辣椒段|辣|川岭红|公斤|31|38|
    八角|角|山里人家|公斤|58|69|
    桂皮|桂|山里人家|公斤|34|42|
    香叶|叶|山里人家|公斤|26|33|
    黑木耳|耳|山里人家|公斤|86|105|
    干香菇|菇|山里人家|公斤|92|112|`,
  饮料: `
    天然矿泉水|水|清泉|箱|18.5|23||550ml×24:18.5:23,1.5L×12:22:27.5
    柠檬红茶|茶|清泉|箱|33|40|
    冰糖雪梨|梨|晨露|箱|34.5|42|
    椰子汁|椰|晨露|箱|68|82|
    苏打水|泡|清泉|箱|29|36|`,
  酒类: `
    纯生啤酒|啤|清泉|箱|42|52|
    高粱白酒|酒|老作坊|瓶|26|35|箱:6
    米酒|酒|老作坊|瓶|12.5|16|箱:12`,
  乳品冲调: `
    纯牛奶|奶|晨露|箱|45|54|
    原味酸奶|酸|晨露|箱|48|58|
    全脂奶粉|奶|晨露|袋|52|63|
    即食燕麦片|麦|绿源|袋|16.8|21.5|箱:12
    速溶咖啡|咖|晨露|盒|32|39.9|箱:12`,
  休闲零食: `
    原味葵花籽|籽|山里人家|袋|7.9|10.5|箱:20
    海苔脆片|苔|海之味|盒|9.6|13|箱:24
    苏打饼干|饼|晨露|袋|6.2|8.5|箱:24
    麻辣豆干|豆|川岭红|袋|4.8|6.8|箱:40
    红枣夹核桃|枣|山里人家|袋|18.6|24|箱:20`,
  冷冻食品: `
    猪肉白菜水饺|饺|冰峰渔港|袋|15.8|20.5|箱:10
    手抓饼|饼|冰峰渔港|袋|12.4|16|箱:12
    去头虾仁|虾|冰峰渔港|公斤|72|88|
    巴沙鱼柳|鱼|冰峰渔港|公斤|26|33|
    牛肉丸|丸|冰峰渔港|公斤|46|56|`,
  日用百货: `
    洗洁精|洁|家乐净|瓶|7.4|9.8|箱:12
    抽取式面巾纸|纸|家乐净|提|14.5|18.8|箱:8
    一次性餐盒|盒|家乐净|包|13|17|箱:6|500ml×50:13:17,750ml×50:15.5:20
    保鲜膜|膜|家乐净|卷|9.2|12|箱:20
    加厚垃圾袋|袋|家乐净|卷|3.8|5.5|箱:50`,
}

export const RATES = [1, 0.99, 0.98, 0.97, 0.96, 0.95, 0.94, 0.92, 0.9]
const OFF_SALE = ['原味酸奶', '桂皮', '米酒']
const IN_THE_BIN = ['苏打水', '保鲜膜']
const RUNNING_OUT = ['五常稻花香米', '四川红花椒', '纯牛奶', '陈醋', '去头虾仁']

export function make(sample: Sample) {
  const { records } = sample
  BRANDS.forEach((brand_name, sort) => records.add(Brands, { brand_name, brand_logo: '', sort }))
  Object.entries(CATEGORIES).forEach(([name, below], at) => {
    const { cat_id: parent_id } = records.add(GoodsCategories, { cat_name: name, parent_id: 0, sort: at })
    below.forEach((cat_name, sort) => records.add(GoodsCategories, { cat_name, parent_id, sort }))
  })
  for (const [sort, cat_name] of ['今日特惠', '新品尝鲜', '餐饮常备', '整箱优惠'].entries())
    records.add(ShopCategories, { cat_name, parent_id: 0, sort, is_show: 1, logo_url: '', note: '' })
  stockUp(sample, GOODS, MOVED_IN - 4)
}

/** Adds goods that are written like `GOODS`, listed that many days ago, with their stock. */
export function stockUp(sample: Sample, byCategory: Record<string, string>, listed: number) {
  const { records } = sample
  const brands = new Map(records.find(Brands).map(({ brand_name, brand_id }) => [brand_name, brand_id]))
  const categories = new Map(records.find(GoodsCategories).map(({ cat_name, cat_id }) => [cat_name, cat_id]))
  const shopCategories = records.find(ShopCategories, { order: ['id'] }).map(({ cat_id }) => cat_id)
  const suppliers = new Map(records.find(Suppliers).map(({ suppliers_name, suppliers_id }) => [suppliers_name, suppliers_id]))
  const warehouses = records.find(Warehouses, { where: { ismain: [0, 1] }, order: ['id'] })

  let count = records.count(GoodsItems)
  const lines = Object.entries(byCategory).flatMap(([category, text]) =>
    text
      .trim()
      .split('\n')
      .map((line) => [category, ...line.trim().split('|')]),
  )
  for (const [category = '', name = '', sign = '', brand = '', unit = '', paid, asked, bigger = '', specifications = ''] of lines) {
    count++
    const [in_price, shop_price] = [toFen(paid), toFen(asked)]
    const [unit_name, ratio] = bigger.split(':')
    const unit_list: Unit[] = unit_name
      ? [{ unit_name, unit_ratio: Number(ratio), unit_price: Math.round(shop_price * Number(ratio) * 0.98) }]
      : []
    const running = RUNNING_OUT.includes(name)
    const goods = sample.daysAgo(listed, 9 + count / 12, () =>
      records.add(GoodsItems, {
        ...freshGoods(),
        goods_name: name,
        goods_sn: `YS${1000 + count}`,
        brand_id: brands.get(brand)!,
        cat_id: categories.get(category)!,
        supplier_cat_id: [shopCategories[count % shopCategories.length]!],
        suppliers_id: suppliers.get(SUPPLIERS[category]!)!,
        unit,
        unit_list,
        shop_price,
        in_price,
        market_price: Math.round(shop_price * 1.15),
        grade_prices: gradePrices(yuan(shop_price), RATES).map(toFen),
        goods_number: 200,
        warn_number: running ? 60 : 20,
        goods_type: specifications ? 8 : 0,
        price_ladder: specifications ? `10_${yuan(shop_price * 0.95)}` : '',
        is_on_sale: OFF_SALE.includes(name) ? 0 : 1,
        is_delete: IN_THE_BIN.includes(name) ? 1 : 0,
        is_snew: count % 9 === 0 ? 1 : 0,
        is_sbest: count % 7 === 0 ? 1 : 0,
        is_shot: count % 5 === 0 ? 1 : 0,
        goods_desc: `<p>${name}，${brand}出品，整件批发，当日配送。</p>`,
        keywords: `${name} ${category}`,
        integral: Math.floor(shop_price / 1000),
      }),
    )
    setMainPicture(records, goods.goods_id, goodsPicture(sign))
    const kinds = specifications ? specifications.split(',').map((each) => each.split(':')) : [['', paid, asked]]
    kinds.forEach(([attr_value = '', kindPaid, kindAsked], at) => {
      const price = toFen(kindPaid)
      const { goods_attr_id } = records.add(Variants, {
        goods_id: goods.goods_id,
        attr_value,
        is_product: 1,
        merchant_number: `69${String(4_100_000_000 + count * 100 + at)}${(count + at) % 10}`,
        product_sn: `YS${1000 + count}-${at + 1}`,
        shop_price: attr_value ? toFen(kindAsked) : 0,
        in_price: attr_value ? price : 0,
        cost_price: attr_value ? price : 0,
        vip_prices: [],
        product_number: 100,
        is_on_sale: 1,
        sort: at,
      })
      if (goods.is_delete) return
      // Two batches in the main warehouse, one in each other.
      warehouses.forEach(({ w_id }, place) => {
        for (const [days, share] of place
          ? [[12, 0.4]]
          : [
              [40, 0.6],
              [8, 1],
            ]) {
          sample.daysAgo(days!, 9, () => {
            const quantity = running ? 5 + at : Math.round((40 + ((count * 37 + at * 11) % 160)) * share!)
            const bill = { kind: 'warehousing', id: 0, sn: nextNumber(records, 'CP') } as const
            receiveStock(sample, bill, { wid: w_id, gid: goods.goods_id, goods_attr: goods_attr_id, quantity, value: quantity * price })
          })
        }
      })
    })
  }
}
