// The customers of a food wholesaler in Shenzhen, with debts, payments and visits.
import { STARS } from '@/contract/customers'
import { toFen } from '@/contract/money'
import { bookArrears } from '../books/debts'
import type { Customer } from '../books/tables/parties'
import { clock } from '../core/clock'
import { MOVED_IN, type Sample } from '../core/sample'
import { Accounts } from '../core/session'
import { goodsPicture } from '../core/static-pictures'
import { RATES } from '../goods/sample'
import { Brands, ShopCategories } from '../goods/tables'
import { addCustomer } from './register'
import { CustomerCategories, CustomerGrades, FollowUps, PriceRates } from './tables'

/**
 * `make` looks up brands and shop categories instead of adding them, so they have to be there
 * before it runs.
 */
export const needs = ['finance', 'goods']

/** Three levels: "商超便利/便利店/南山片区". */
const CATEGORIES = [
  '商超便利/便利店/南山片区',
  '商超便利/便利店/福田片区',
  '商超便利/社区超市',
  '餐饮酒店/酒楼',
  '餐饮酒店/快餐小吃',
  '餐饮酒店/火锅烧烤',
  '单位食堂/学校',
  '单位食堂/企业',
  '批发渠道',
]

// name | contact | grade | owed in yuan, once the payments below are off | district and street
const CUSTOMERS: Record<string, string> = {
  南山片区: `
    好邻居便利店|林秀芳|3|3260|南山区学府路12号
    阳光便利店|陈国强|2|860.5|南山区桃园路88号
    蛇口快客便利|吴小燕|1||南山区工业七路31号
    科苑百家便利店|罗志明|2|1275|南山区科苑路15号
    西丽晨光便利店|谢美玲|1||南山区留仙大道204号`,
  福田片区: `
    福华街便利店|何俊杰|2|640|福田区福华三路26号
    景田小铺|曾丽|1||福田区景田北街9号
    梅林天天便利|邓伟|3|2180|福田区梅林路142号
    石厦邻里便利店|苏婷|1|318.6|福田区石厦北二街17号`,
  社区超市: `
    百佳惠超市|梁永福|6|18640|宝安区前进一路55号
    家家乐生活超市|黄秋菊|5|9420|宝安区新安四路203号
    新一佳平价超市|朱海涛|4|5310.8|龙华区人民路76号
    龙华万客隆超市|江雪梅|4||龙华区和平路118号
    坂田惠民超市|潘建华|3|2745|龙岗区吉华路489号
    布吉鲜生超市|袁晓东|5|7130|龙岗区布龙路66号`,
  酒楼: `
    福满园酒楼|郭振华|7|24800|福田区深南大道2001号
    潮江春酒楼|蔡明辉|7|16350|罗湖区人民南路3005号
    老地方湘菜馆|彭湘云|4|4260|南山区南新路1078号
    金海湾海鲜酒家|麦兆伦|6|12980|盐田区海景二路8号
    客家人家|钟慧敏|3||龙岗区中心城龙翔大道39号`,
  快餐小吃: `
    真味蒸饭|叶小军|2|980|南山区高新南一道22号
    桂林米粉总店|秦桂芝|3|1560|福田区振华路91号
    兰州牛肉面馆|马成功|1||罗湖区东门中路2047号
    沙县小吃科技园店|张水生|1|436|南山区科技园科发路3号
    早安豆浆|卢敏仪|2||宝安区创业一路168号
    胖婶包子铺|方桂花|1|275.4|龙华区东环一路12号`,
  火锅烧烤: `
    川香阁火锅|任大勇|5|8890|福田区车公庙泰然九路4号
    蜀都老火锅|杜小川|4|6215|南山区海岸城文心五路33号
    炭火人家烧烤|韩冬|3|1990|宝安区西乡大道288号`,
  学校: `
    第三中学食堂|温老师|8|32150|福田区莲花路1120号
    育才小学食堂|贾红|7|14200|南山区公园路41号
    职业技术学院饭堂|戴志刚|8|27460|南山区沙河西路4089号`,
  企业: `
    创维电子职工食堂|侯丽娜|6|11300|宝安区石岩街道塘头路1号
    湾区物流园食堂|石磊|5|6480|盐田区明珠大道15号
    科兴科学园餐厅|丁一凡|6||南山区科苑路15号B座`,
  批发渠道: `
    粤鲜副食批发|许文忠|9|46200|罗湖区布心路3008号
    农批市场阿强档|李志强|9|21750|龙岗区平湖白泥坑海吉星市场B12档
    松岗顺达粮油|范志坚|8||宝安区松岗沙江路97号`,
  // In no category yet.
  '': `
    李姐私房菜|李春梅|0||南山区后海大道2388号
    明记茶餐厅|关家明|0|520|罗湖区宝安南路1054号`,
}

/** Days ago; all others were customers before the company moved in. */
const WON_SINCE: Record<string, number> = { 粤鲜副食批发: 260, 农批市场阿强档: 170, 松岗顺达粮油: 95, 李姐私房菜: 48, 明记茶餐厅: 26 }

/** Given names that women bear. */
const WOMAN = /[芳燕玲丽婷菊梅云敏芝仪花红娜]$/

/**
 * Chosen by customer and visit number together, so that two visits in a row to one customer have
 * different texts.
 */
const VISITS = [
  '店里大米还剩三袋，约好周五补货。',
  '老板想试新到的花生油，下次带样品过来。',
  '核对上月账单，金额无误，月底前付清。',
  '货架调整，给我们的饮料多留了一排。',
  '反映上次鸡蛋面有两包破损，已答应换货。',
  '谈了中秋礼盒，意向二十箱，等报价。',
  '换了采购负责人，已加微信。',
]

// Where the visits take place, roughly the middle of Shenzhen.
const PLACE = { lng: 113.9538, lat: 22.5405 }

/**
 * Returns the id of each category by its bare name. A name may therefore stand under one parent
 * only; under a second one it would be taken for the first. The first path adds three categories,
 * and the second only 福田片区, as the two names before it are known.
 */
function addCategories({ records }: Sample) {
  const ids = new Map<string, number>()
  for (const path of CATEGORIES) {
    let parent_id = 0
    for (const cat_name of path.split('/')) {
      if (!ids.has(cat_name)) ids.set(cat_name, records.add(CustomerCategories, { cat_name, parent_id }).cat_id)
      // Each name is the parent of the next one in the path, and the first hangs from 0, the top.
      parent_id = ids.get(cat_name)!
    }
  }
  return ids
}

/**
 * Categories and grades come first, because customers are stored with their ids. Each customer is
 * then followed by an opening debt and perhaps a payment, and the visits come last, when all
 * customers are known.
 */
export function make(sample: Sample) {
  const { records } = sample
  const categories = addCategories(sample)
  // The ids stand in star order, so grade 3 in a customer's line is `grades[2]`. Grade 0 finds
  // nothing at -1, and the customer gets 0.
  const grades = STARS.map(
    (rank_name, at) => records.add(CustomerGrades, { rank: at + 1, rank_name, price_rate: String(RATES[at]) }).c_rank_id,
  )
  records.add(PriceRates, { shop_in_rate: '1.2', market_shop_rate: '1.15' })

  // The fixed order, here and in the next two lists, keeps the picks by remainder below steady. At
  // least one of these accounts must exist: customers can do without a salesman, but a visit
  // cannot.
  const salesmen = records.find(Accounts, { where: { user_name: ['陈晓安', '李想', '王海燕', '赵志强'] }, order: ['id'] })
  const brands = records.find(Brands, { order: ['id'] })
  const shopCategories = records.find(ShopCategories, { order: ['id'] })

  const customers: Customer[] = []
  for (const [category, lines] of Object.entries(CUSTOMERS)) {
    // Without the trim, the line break after the opening backtick would make a customer with no
    // name.
    for (const line of lines.trim().split('\n')) {
      const [name = '', contacts, grade, owed, place] = line.trim().split('|')
      // Counts across all categories, so codes and phone numbers do not repeat: the first customer
      // gets KH0001.
      const at = customers.length
      const large = Number(grade) >= 6
      // `addCustomer` takes the time from the clock, so it has to run inside the callback to be
      // dated back. Five customers in a row share a day, and the next five come a day later,
      // unless WON_SINCE sets the day.
      const customer = sample.daysAgo(WON_SINCE[name] ?? MOVED_IN - 3 - Math.floor(at / 5), 10 + (at % 5), () =>
        addCustomer(records, {
          name,
          contacts,
          sex: WOMAN.test(contacts!) ? 2 : 1,
          mobile_phone: String(13_700_137_001 + at),
          address: `广东省深圳市${place}`,
          area: '',
          customer_code: `KH${String(at + 1).padStart(4, '0')}`,
          c_rank_id: grades[Number(grade) - 1] ?? 0,
          cat_ids: category ? [categories.get(category)!] : [],
          salesman_id: salesmen[at % salesmen.length]?.user_id ?? 0,
          facility: large ? '50000' : '',
          facility_time: large ? '30' : '',
          brand_list: large ? String(brands[at % brands.length]?.brand_id ?? '') : '',
          goods_cate_list: large ? shopCategories.map((each) => each.cat_id).join(',') : '',
        }),
      )
      customers.push(customer)

      // In yuan. Of every four customers the first pays, if anything is owed: the one at 8 pays
      // 500 + 160 = 660.
      const paid = at % 4 === 0 && owed ? 500 + at * 20 : 0
      const { customer_id } = customer
      // The payment is added to the opening debt so that the listed amount is what remains: the
      // first customer starts with 3260 + 500 = 3760 yuan. The 40 debts lie 64 to 25 days back and
      // payments at most 20, so a debt comes before its payment. The last customer was won 26 days
      // ago, just a day before the debt.
      sample.daysAgo(64 - at, 9, () => bookArrears(sample, { kind: 'openingDebt', id: 0, sn: '' }, customer_id, toFen(owed) + toFen(paid)))
      if (paid) {
        const pay_name = ['现金', '微信', '支付宝'][at % 3]
        // Goes through the endpoint, so that it is booked just as a payment entered by staff.
        sample.daysAgo(20 - (at % 15), 15, () => sample.ask('/api/custom/pay', { customer_id, pay_name, price: paid, marke: '上门收款' }))
      }
    }
  }

  const visited = customers.filter((_, at) => at % 3 === 0)
  // `at` is now the place among the visited customers. The first gets 14 visits, 13 down to 0, and
  // the others one to four.
  visited.forEach(({ customer_id, address }, at) => {
    // The first one has more than a page of them.
    for (let visit = at ? at % 4 : 13; visit >= 0; visit--) {
      // Visits to one customer are five days apart and added oldest first.
      sample.daysAgo(visit * 5 + (at % 5), 10 + (visit % 6), () =>
        records.add(FollowUps, {
          customer_id,
          user_id: salesmen[(at + visit) % salesmen.length]!.user_id,
          type: '10',
          content: VISITS[(at + visit) % VISITS.length]!,
          img: visit % 3 ? [] : [goodsPicture('米'), goodsPicture('油')].slice(0, 1 + (at % 2)),
          address,
          lng: PLACE.lng + at / 500,
          lat: PLACE.lat + at / 900,
          create_time: clock.now(),
        }),
      )
    }
  })
}
