// The wholesaler sells freezers and sealing machines to its restaurants and shops, and repairs them.
import { gradePrices } from '@/contract/goods'
import { toFen, yuan } from '@/contract/money'
import { ORDER_STATE, type OrderState } from '@/contract/sales-orders'
import { writeList } from '@/contract/underscore-list'
import { REPAIR_WAREHOUSE } from '@/contract/warehouses'
import { GoodsItems, Variants } from '../books/tables/goods'
import { Customers } from '../books/tables/parties'
import { StockRows, Warehouses } from '../books/tables/stock'
import type { Sample } from '../core/sample'
import { goodsPicture } from '../core/static-pictures'
import { ShippingPoints } from '../delivery/tables'
import { setMainPicture } from '../goods/album'
import { freshGoods } from '../goods/new-goods'
import { RATES } from '../goods/sample'
import { addVariant } from '../goods/specifications'
import { Brands, GoodsCategories, ShopCategories } from '../goods/tables'
import { Members } from '../members/tables'
import { shenzhen } from '../regions/shenzhen'
import { linesOf } from '../sales-orders/lines'
import { askRepair, finishRepair } from './outside'

/**
 * The areas whose data is looked up here and not made: customers, members, brands, warehouses,
 * users and a shipping point must exist before `make` runs.
 */
export const needs = ['customers', 'delivery', 'finance', 'goods', 'members', 'sales-orders', 'warehouses']

/**
 * Prices are in yuan and pass through `toFen` before they are stored. A row's position is its
 * identity: the constants below, the `WX` numbers and the order parts refer to goods by index.
 */
const GOODS: [name: string, sign: string, unit: string, specification: string, paid: number, asked: number, stock: number][] = [
  ['商用卧式冷柜', '柜', '台', 'BD-518', 1480, 1880, 3],
  ['自动封口机', '封', '台', 'FK-90', 520, 690, 3],
  ['冷柜温控器', '控', '个', 'WK-200', 38, 65, 20],
  ['冷柜门封条', '条', '条', '1.5米', 22, 40, 30],
  ['封口机加热片', '热', '片', '220V', 12.5, 25, 40],
]
/**
 * Indexes into GOODS. The machines must stay before the parts, because `at <= SEALER` marks what
 * has a warranty and `slice(0, THERMOSTAT)` splits machines from parts.
 */
const [FREEZER, SEALER, THERMOSTAT, SEAL, HEATER] = [0, 1, 2, 3, 4]

/**
 * The first two rows must stay a freezer and a sealer, in that order, because `warranties[at]`
 * attaches the warranty of the same position. `days` counts back from today and `fee` is in yuan.
 */
const ORDERS: [state: OrderState, days: number, machine: number, parts: number[], fee: number, fault: string, cause: string][] = [
  [ORDER_STATE.done, 12, FREEZER, [THERMOSTAT], 120, '柜温降不到零下', '温控器触点老化'],
  [ORDER_STATE.done, 8, SEALER, [HEATER], 50, '封口不牢', '加热片烧断'],
  [ORDER_STATE.refused, 6, FREEZER, [SEAL], 300, '柜门关不严', '门封条变形'],
  [ORDER_STATE.shipped, 3, FREEZER, [THERMOSTAT, SEAL], 150, '结霜严重，压缩机不停', '门封漏气，温控失灵'],
  [ORDER_STATE.passed, 1, SEALER, [HEATER], 60, '通电不加热', '加热片烧断'],
  [ORDER_STATE.waits, 0, FREEZER, [SEAL, THERMOSTAT], 180, '冻品化软', '门封条开裂'],
  [ORDER_STATE.waits, 0, SEALER, [HEATER], 50, '封膜烫穿', '加热片温度不稳'],
]

/**
 * Adds three repair points through the endpoint and returns their ids in the order listed, which
 * `make` later counts from the end.
 */
function makePoints({ ask, records }: Sample) {
  const brand_id = records.find(Brands, { order: ['id'], limit: 2 }).map((brand) => brand.brand_id)
  const cat_id = records.find(ShopCategories, { order: ['id'], limit: 1 }).map((category) => category.cat_id)
  const points = [
    ['龙岗特约维修点', '龙岗区', '布吉街道吉华路212号', '罗师傅', '13700020003'],
    ['宝安维修站', '宝安区', '福永物流园3栋一楼', '吴磊', '13900139007'],
    ['南山售后服务中心', '南山区', '月亮湾大道1088号后院', '孙建国', '13900139006'],
  ] as const
  return points.map(([shop_name, district, address, contact, phone], at) => {
    // The region is one comma-separated text of province, city and district ids; the endpoint
    // takes them as three fields.
    const [province_id, city_id, district_id] = shenzhen(district).region.split(',')
    const place = { shop_name, province_id, city_id, district_id, address, contact, phone }
    // The position varies the data: the three points get a `cycle_date` of 5, 6 and 7 and a `type`
    // of 2, 1 and 0.
    const hours = { start_date: '08:30', end_date: '18:00', cycle_date: 5 + at }
    return ask('/api/after_sale/add_edit_point', { ...place, ...hours, type: 2 - at, brand_id, cat_id }).id
  })
}

/** Machines and parts, with what the repair warehouse holds of them. */
function makeStock(sample: Sample) {
  const { records } = sample
  const { w_id } = sample.one(Warehouses, { ismain: REPAIR_WAREHOUSE })
  const { cat_id } = sample.one(GoodsCategories, { cat_name: '日用百货' })
  // Builds each article and returns the line that a stock-in document needs for it, so the same
  // objects can be sent to the endpoint below.
  const lines = GOODS.map(([goods_name, sign, unit, specification, paid, asked, goods_number], at) => {
    const prices = {
      in_price: toFen(paid),
      shop_price: toFen(asked),
      market_price: toFen(asked),
      grade_prices: gradePrices(String(asked), RATES).map(toFen),
    }
    // Numbers run from WX101 for the freezer to WX105 for the heater; only indexes 0 and 1, the
    // machines, get a warranty.
    const own = { goods_name, goods_sn: `WX${101 + at}`, cat_id, unit, is_warranty: at <= SEALER ? 1 : 0 }
    // The goods date from 95 days ago, well before their first receipt 45 days ago.
    const { goods_id } = sample.daysAgo(95, 10, () => records.add(GoodsItems, { ...freshGoods(), ...own, ...prices }))
    addVariant(records, goods_id, specification)
    setMainPicture(records, goods_id, goodsPicture(sign))
    // The variant's id is known only after `addVariant`, so it is read back here; stock and order
    // lines name goods by it.
    const goods_attr = sample.one(Variants, { goods_id }).goods_attr_id
    // On a stock-in line `shop_price` is what was paid, not what is asked: 1480 for the freezer,
    // not 1880.
    return { goods_id, goods_attr, unit, goods_number, shop_price: paid, cost_price: paid, w_id }
  })
  // Status '0' leaves the document waiting. The answer carries its `order_sn`, which is what the
  // review endpoint needs.
  const bring = (who: Sample, goods_list: typeof lines) => who.ask('/api/repair/add_repair_instorage', { goods_list, audit_status: '0' })
  const keeper = sample.as('孙建国')
  // Machines come in 45 days ago and parts 30 days ago (45 - 1 * 15). The machines have to be
  // there before the warranty sales of 40 days ago.
  for (const [days, goods] of [lines.slice(0, THERMOSTAT), lines.slice(THERMOSTAT)].entries())
    sample.daysAgo(45 - days * 15, 10, () => sample.ask('/api/repair/in_storage_audit', bring(keeper, goods)))
  // Nobody passes this receipt of ten thermostats, so the sample keeps one document waiting for
  // review.
  sample.daysAgo(1, 16, () => bring(keeper, [{ ...lines[THERMOSTAT]!, goods_number: 10 }]))
  // Read after the receipts have been passed, since order lines need the id of the stock row in
  // the repair warehouse. The order of GOODS is kept.
  return lines.map(({ goods_attr }) => sample.one(StockRows, { goods_attr, wid: w_id }))
}

/**
 * Points and stock come first because the sales and repair orders use their ids. Orders then go
 * through the same endpoints as real work, each step sent by the seller, the keeper or finance.
 */
export function make(sample: Sample) {
  const { ask, records } = sample
  const points = makePoints(sample)
  const stock = makeStock(sample)
  const customers = records.find(Customers, { order: ['id'], limit: 8 })
  const { shipping_id } = sample.one(ShippingPoints, { shipping_type: 4 })
  const [seller, keeper, finance] = [sample.as('李想'), sample.as('孙建国'), sample.as('刘芳')]
  // One order line as a list of nine values whose positions matter to `writeList`. Heaters go out
  // in twos, everything else singly; the price is the asked one, not the paid one.
  const line = (at: number) => {
    const { gid, goods_attr, id } = stock[at]!
    return [gid, at === HEATER ? 2 : 1, 100, goods_attr, GOODS[at]![3], '', id, yuan(toFen(GOODS[at]![5])), '']
  }
  // The remainder wraps around, so there may be fewer customers than orders. The same index gives
  // the same customer, which is how repair orders 0 and 1 reach the buyers of the machines under
  // warranty.
  const reach = (at: number) => {
    const { customer_id: customerid, contacts, mobile_phone, address } = customers[at % customers.length]!
    return { customerid, contacts, mobile_phone, address, shipping_id }
  }

  // Two machines were sold with a warranty.
  const warranties = [FREEZER, SEALER].map((machine) =>
    sample.daysAgo(40, 10 + machine, () => {
      // A sales line has a tenth value after the nine that a repair line uses.
      const goods_list = writeList([[...line(machine), 0]])
      const { id } = seller.ask('/api/order/add', {
        goods_list,
        ...reach(machine),
        cash_type: 1,
        cash_way: '1',
        print_title: '永顺食品批发销售单',
      })
      // The sale is audited, sent and confirmed in this order before the warranty is added to its
      // first line.
      finance.ask('/api/finance/offline_audit', { id, status: '2' })
      keeper.ask('/api/order/send_order', { id })
      seller.ask('/api/order/confirm_order', { id })
      // The serial joins the specification and a number: BD-518-0731 for the freezer and
      // FK-90-0818 for the sealer (731 + 87).
      const warranty = { warranty_sn: `${GOODS[machine]![3]}-0${731 + machine * 87}`, end_time: `${new Date().getFullYear() + 1}-10-31` }
      seller.ask('/api/after_sale/add_warranty', { oog_id: linesOf(records, id)[0]!.id, ...warranty })
      return { model_number: warranty.warranty_sn, repair_end_time: warranty.end_time }
    }),
  )

  // Quarter steps keep orders of one day apart: the last two both have 0 days and get 10.25 and
  // 10.5.
  ORDERS.forEach(([state, days, machine, parts, repair_cost, appearance_note, analyse_note], at) =>
    sample.daysAgo(days, 9 + at / 4, () => {
      // The repair endpoint calls the contact `order_contacts`; the rest of the customer's fields
      // go through unchanged.
      const { contacts: order_contacts, ...customer } = reach(at)
      // From the third order on `warranties[at]` is undefined, and spreading it adds nothing.
      // `points.at(-1 - (at % 2))` alternates between the last point and the one before it.
      const { id } = seller.ask('/api/after_sale/repair_insert_edit', {
        ...customer,
        ...warranties[at],
        order_contacts,
        goods_list: writeList(parts.map(line)),
        cash_type: at % 3 === 1 ? 1 : 2,
        salesman_id: keeper.account.user_id,
        repair_address_id: points.at(-1 - (at % 2)),
        type_model: `${GOODS[machine]![0]} ${GOODS[machine]![3]}`,
        input_voltage: '220',
        whether: at % 2,
        print_title: '永顺食品批发维修单',
        repair_cost,
        appearance_note,
        analyse_note,
      })
      // Each order is stopped at the step that leaves it in its listed state; a waiting one goes
      // no further than being written.
      if (state === ORDER_STATE.waits) return
      finance.ask('/api/finance/offline_repair_audit', { id, status: state === ORDER_STATE.refused ? -1 : 2 })
      // The comparison needs done to rank at or above shipped, and passed and refused to rank
      // below it.
      if (state >= ORDER_STATE.shipped) keeper.ask('/api/after_sale/offline_repair_send', { id, shipping_id })
      if (state === ORDER_STATE.done) seller.ask('/api/after_sale/offline_repair_confirm', { id, status_back: 3 })
    }),
  )

  const members = records.find(Members, { order: ['-id'], limit: 5 })
  // The first three requests are finished, closed and quoted below; any others stay as they were
  // asked.
  const [finished, closed, quoted] = members.map(({ user_id, user_name, mobile_phone }, at) => {
    // Requests alternate between freezer and sealer, except the fourth, which brings both
    // machines.
    const goods_info = (at === 3 ? [FREEZER, SEALER] : [at % 2]).map((machine) => {
      const [goods_name, sign, , goods_attr, , asked] = GOODS[machine]!
      return { goods_name, goods_attr, goods_thumb: goodsPicture(sign), back_goods_price: yuan(toFen(asked)), back_goods_number: 1 }
    })
    const member = { consignee: user_name, mobile: mobile_phone, address: `深圳市南山区桂庙路${18 + at * 7}号` }
    const wish = {
      back_way: at % 2 ? '送修' : '上门维修',
      repair_point_id: '南山售后服务中心',
      imgs: goods_info[0]!.goods_thumb,
      goods_info,
    }
    // Five members give 8, 6, 4, 2 and 0 days ago; a sixth would land in the future.
    return sample.daysAgo(8 - at * 2, 8, () => askRepair(sample, user_id, { ...member, ...wish }).back_id)
  })
  // Entries of `repair_list` are name, quantity and price joined by underscores, with commas
  // between entries. The total must match them: 1 * 65 + 1 * 80 = 145.
  const quote = { repair_desc: '温控器失灵，需要更换', total_price: '145', usedtime: '2天', repair_list: '冷柜温控器_1_65,上门工时_1_80' }
  for (const back_id of [finished, quoted])
    ask('/api/after_sale/price_insert', { back_id, ...quote, maintenance_user: '孙建国', maintenance_tel: '13900139006', type: '1' })
  // Finishing comes after the quote. The other quoted request is left at that stage.
  finishRepair(sample, finished!)
  ask('/api/after_sale/close_repair', { back_id: closed, note: '客户已自行修好' })

  // Each entry of `info_list` is a fault, its parts and a lower and upper price, as in 50 to 120
  // for a heater; commas separate entries, so alternative parts are joined by another mark.
  for (const [repair_name, info_list, explanation] of [
    ['自动封口机', '不加热_加热片_50_120', '送修当天可取，配件保修三个月。'],
    [
      '商用卧式冷柜',
      '不制冷_温控器、启动器_120_380,漏气结霜_门封条_80_160,加雪种_制冷剂_150_260',
      '市内上门，检测免费；配件另计，保修三个月。',
    ],
  ])
    ask('/api/after_sale/add_edit_repair', { repair_name, info_list, sm_date: `<p>${explanation}</p>` })
}
