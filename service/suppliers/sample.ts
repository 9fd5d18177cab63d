// Ten suppliers in their categories, some with accounts and with old debts that have been paid off.
import { toFen } from '@/contract/money'
import { bookPayable } from '../books/debts'
import { Suppliers } from '../books/tables/parties'
import { MOVED_IN, type Sample } from '../core/sample'
import { goodsPicture } from '../core/static-pictures'
import { COUNTRY, regionsUnder } from '../regions/regions'

export const needs = ['finance']

const CATEGORIES = {
  粮油米面: '每周二、五到货',
  调味干货: '',
  乳品饮料: '注意保质期，先进先出',
  冷冻生鲜: '需冷链配送',
  休闲百货: '',
  包装耗材: '',
}

// name | contact | landline | region | street | category
const SUPPLIERS = `
  金穗粮油集团有限公司|张卫东|0755-26880101|广东省 深圳市 南山区|深圳市南山区粮油批发市场A区12号|粮油米面
  福临门食用油华南总代理|林美玲|020-83310202|广东省 广州市 荔湾区|广州市荔湾区南岸路28号|粮油米面
  恒顺调味品经销部|高志远||广东省 东莞市 常平镇|东莞市常平镇调味品市场3栋105|调味干货
  雪山牧场乳业有限公司|马丽|0471-3390404|内蒙古自治区 呼和浩特市 赛罕区|呼和浩特市赛罕区乳业大道9号|乳品饮料
  清泉饮料有限公司|罗建平|0757-82250505|广东省 佛山市 三水区|佛山市三水区西南工业园|乳品饮料
  味之源休闲食品厂|谢雨桐||广东省 汕头市 龙湖区|汕头市龙湖区食品工业园6路18号|休闲百货
  海之鲜冷冻水产|蔡国华|0759-3360707|广东省 湛江市 霞山区|湛江市霞山区水产批发市场B12|冷冻生鲜
  万家洁日化用品有限公司|邓小琴|020-36690808|广东省 广州市 白云区|广州市白云区太和镇日化园|休闲百货
  岭南茶叶合作社|叶青||广东省 潮州市 潮安区|潮州市潮安区凤凰镇茶叶街66号|
  北大荒杂粮直供站|宋铁军|0451-55101010|黑龙江省 哈尔滨市 香坊区|哈尔滨市香坊区粮库街7号|调味干货`

// supplier, bank, its number, the account's number, has payment codes
const ACCOUNTS = [
  ['金穗粮油集团有限公司', '中国农业银行深圳南山支行', '103584000101', '41001200040010101', true],
  ['金穗粮油集团有限公司', '招商银行深圳蛇口支行', '308584001102', '755901020310102', false],
  ['福临门食用油华南总代理', '中国建设银行广州荔湾支行', '105581010202', '44001450202050202', false],
  ['恒顺调味品经销部', '东莞农村商业银行常平支行', '', '6230388800030303', true],
  ['雪山牧场乳业有限公司', '中国银行呼和浩特赛罕支行', '104191000404', '152404040404', false],
] as const

// supplier, days ago, paid, let off, from which account, note
const PAYMENTS = [
  ['金穗粮油集团有限公司', 82, 3000, 0, '工商银行 尾号8801', '旧账第一笔'],
  ['金穗粮油集团有限公司', 74, 1800, 36.5, '工商银行 尾号8801', '旧账结清，抹零'],
  ['恒顺调味品经销部', 72, 640, 0, '微信', ''],
] as const

/** "广东省 深圳市 南山区" as its three ids. */
function areaOf(region: string) {
  let parent: number | undefined = COUNTRY
  const names = region.split(' ')
  return [0, 1, 2].map((at) => (parent &&= regionsUnder(parent).find(({ region_name }) => region_name === names[at])?.region_id)).join()
}

export function make(sample: Sample) {
  const { ask } = sample
  const idOf = (suppliers_name: string) => sample.one(Suppliers, { suppliers_name }).suppliers_id
  const categories = new Map<string, number>()
  for (const [cat_name, cat_desc] of Object.entries(CATEGORIES))
    categories.set(cat_name, ask('/api/suppliers/add_edit_cat', { cat_name, cat_desc, sort: categories.size + 1 }).cat_id)

  for (const [at, line] of SUPPLIERS.trim().split('\n').entries()) {
    const [suppliers_name, contact, tel, region = '', address, category = ''] = line.trim().split('|')
    const number = String(at + 1).padStart(2, '0')
    const known = { phone: `137112001${number}`, suppliers_code: `GYS0${number}`, area: areaOf(region), cat_id: categories.get(category) }
    const credit = at < 2 && { facility: '100000', facility_time: '30天' }
    sample.daysAgo(MOVED_IN - 2, 9 + at / 2, () =>
      ask('/api/suppliers/add_edit', { suppliers_name, contact, tel, address, ...known, ...credit }),
    )
  }

  for (const [account, bname, bname2, account_number, hasCodes] of ACCOUNTS) {
    const codes = hasCodes && { wechat: [goodsPicture('微')], alipay: [goodsPicture('支')] }
    ask('/api/suppliers/add_edit_account', { suppliers_id: idOf(account), account, bname, bname2, account_number, ...codes })
  }

  for (const [name, , price, discount] of PAYMENTS)
    sample.daysAgo(90, 9, () => bookPayable(sample, { kind: 'openingDebt', id: 0, sn: '' }, idOf(name), toFen(price + discount)))
  for (const [name, days, price, discount_price, pay_name, marke] of PAYMENTS)
    sample.daysAgo(days, 15, () => ask('/api/suppliers/pay', { suppliers_id: idOf(name), price, discount_price, pay_name, marke }))
}
