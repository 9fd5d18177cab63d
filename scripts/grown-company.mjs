// Makes the sample company one that has traded for five years: thousands of goods and customers with names alike, several
// warehouses, and one customer who buys far more than all others and pays late.

const GOODS = 6000
const CUSTOMERS = 3000
const SUPPLIERS = 300
/**
 * Kept a multiple of both INVOICES and OPEN: every fifth order gets an invoice (100,000 / 20,000),
 * and every 25th goes to the large customer (100,000 / 4,000).
 */
const ORDERS = 100_000
const PURCHASES = 20_000
const REPAIRS = 1000
/** all of them for orders, and none for a repair */
const INVOICES = 20_000
/** money is requested for every seventh purchase, and nearly all of these were paid otherwise meanwhile */
const REQUESTED = 7
/**
 * Counted in requests, not purchases: the last 50 × 7 = 350 purchases hold 50 multiples of seven,
 * from 19,656 to 19,999, and these stay open.
 */
const STILL_UNPAID = 50
const YEARS = 5
/** open orders of the large customer */
const OPEN = 4000

const MAKERS = ['金穗香', '福满堂', '海天湾', '鲁丰', '粤来香', '家乐净', '老陈记', '湾区优选', '绿源', '万家福']
const SORTS = ['', '特级', '精选', '农家', '有机', '餐饮装']
const THINGS = [
  '花生油',
  '香菇',
  '大米',
  '生抽',
  '老抽',
  '陈醋',
  '白砂糖',
  '食盐',
  '面粉',
  '粉丝',
  '木耳',
  '辣椒酱',
  '蚝油',
  '鸡精',
  '洗洁精',
]
const SIZES = ['500g/包', '1kg/袋', '5kg/袋', '10kg/袋', '25kg/袋', '500ml/瓶', '5L/桶', '20L/桶']
const SHOPS = ['大润佳', '好邻居', '阳光', '潮江春', '百佳', '布吉鲜生', '李姐', '客家人', '顺德公', '万福']
const PLACES = ['南山', '福田', '罗湖', '宝安', '龙岗', '龙华', '盐田', '光明', '坪山', '东莞']
const TRADES = ['便利店', '超市', '酒楼', '饭堂']

/** Numbers that look random and are the same each time. */
function dice(seed = 1) {
  // A multiplicative generator whose seed stays between 1 and 2147483646, so results run from 0 to
  // just below 1 and an index made from them stays inside its list. The product stays below 2^53,
  // so it is exact. A seed of 0 would never leave 0.
  const next = () => ((seed = (seed * 48271) % 2147483647) - 1) / 2147483646
  return { next, upTo: (most) => Math.floor(next() * most), of: (list) => list[Math.floor(next() * list.length)] }
}

/**
 * The text of toISOString is in UTC, so the date is moved eight hours ahead first: 20:00 UTC reads
 * as 04:00 of the next day.
 */
const timeOf = (date) => new Date(date.getTime() + 8 * 3_600_000).toISOString().slice(0, 19).replace('T', ' ')

/**
 * Needs a database where company 1 has at least one record in each table filled here, because new
 * records are copied from the newest one. All draws come from one row of dice, so an added or
 * moved draw changes everything after it. The dates count back from now and differ from run to
 * run.
 */
export function grow(database) {
  const { upTo, of, next } = dice()
  /** Adds a record that is like the newest of its kind but for the given fields. */
  const adderOf = (table) => {
    // Read once, when the adder is made, so records added later do not become the pattern. Fields
    // that a caller leaves out keep the sample's values.
    const like = JSON.parse(database.prepare(`SELECT data FROM ${table} WHERE company = 1 ORDER BY id DESC LIMIT 1`).get().data)
    const insert = database.prepare(`INSERT INTO ${table} (company, data) VALUES (1, ?)`)
    // The merge is shallow: a nested object such as `own` replaces the sample's whole. The new
    // row's id is returned, for the records that refer to it.
    return (fields) => Number(insert.run(JSON.stringify({ ...like, ...fields })).lastInsertRowid)
  }
  // One transaction for all, as a commit for each of the many inserts would be far slower. An
  // error on the way leaves nothing committed.
  database.exec('BEGIN')

  const addWarehouse = adderOf('warehouses')
  // The sample's own warehouse 1 and five new ones.
  const warehouses = [1, ...PLACES.slice(0, 5).map((place) => addWarehouse({ w_name: `${place}仓`, ismain: 0 }))]
  const addSupplier = adderOf('suppliers')
  const suppliers = Array.from({ length: SUPPLIERS }, (_, at) => {
    const suppliers_name = `${of(MAKERS)}${of(PLACES)}${at}号供应站`
    const suppliers_id = addSupplier({ suppliers_name, phone: `137${10_000_000 + at}`, is_scm: 0, to_supplier_id: 0 })
    return { suppliers_id, suppliers_name }
  })

  const [addGoods, addVariant, addStock] = ['goods', 'variants', 'stock'].map(adderOf)
  const goods = Array.from({ length: GOODS }, (_, at) => {
    const thing = THINGS[at % THINGS.length]
    // The plainest names are the oldest, which lists show last.
    const goods_name = at < THINGS.length ? thing : `${of(MAKERS)}${of(SORTS)}${thing}${at % 7 ? '' : `${at}号`}`
    const goods_sn = `DH${10_000 + at}`
    const sorted = { suppliers_id: of(suppliers).suppliers_id, brand_id: 1 + upTo(10), cat_id: 1 + upTo(13) }
    const goods_id = addGoods({ goods_name, goods_sn, ...sorted, warn_number: upTo(30) })
    const attr_value = of(SIZES)
    // The number has thirteen digits, as an EAN-13 barcode has: the item at 5 gets 6942010000005.
    const goods_attr = addVariant({ goods_id, attr_value, merchant_number: `69420${10_000_000 + at}`, product_sn: `${goods_sn}-1` })
    // Warehouse 1 holds all goods and each of the others about a fifth, so an item lies in two on
    // average. `stock` is therefore never empty, which the draws of a place further down rely on.
    const stocked = warehouses.filter((wid) => wid === 1 || next() < 0.2)
    const stock = stocked.map((wid) => ({ wid, stock_id: addStock({ wid, gid: goods_id, goods_attr, goods_number: upTo(400) }) }))
    return { goods_id, goods_name, goods_attr, attr_value, stock }
  })

  // The end lies a day back, so that an order whose hour is set anew below still falls in the
  // past.
  const [end, span] = [Date.now() - 86_400_000, YEARS * 365 * 86_400_000]
  const [addPurchase, addPurchased, addRequest] = ['purchase_orders', 'purchase_lines', 'approval_requests'].map(adderOf)
  for (let at = 0; at < PURCHASES; at++) {
    // Purchases are spread evenly, one about every 2.2 hours, and the last one falls on `end`.
    const add_time = timeOf(new Date(end - span * (1 - (at + 1) / PURCHASES)))
    const order_sn = `CG${add_time.slice(0, 10).replaceAll('-', '')}-${String(at).padStart(5, '0')}`
    const bought = Array.from({ length: 1 + upTo(3) }, () => of(goods))
    const goods_names = bought.map(({ goods_name }) => goods_name).join(' ')
    // A few hundred are on their way: 1 waits for its review, 3 for its goods.
    const status = at % 40 ? 4 : 1 + 2 * upTo(2)
    // Some supply more than others, and the sample's first one most.
    const { suppliers_id, suppliers_name } = at % 10 ? suppliers[Math.floor(SUPPLIERS * next() ** 2)] : { suppliers_id: 1 }
    const times = { add_time, written_at: add_time, arrival_time: status === 4 ? add_time : '' }
    const isAsked = at % REQUESTED === 0
    // Up to number 19,649 a requested purchase gets `open: 0`. Otherwise this is false, which
    // spreads to nothing, and the sample's `open` stays.
    const paid = isAsked && at < PURCHASES - STILL_UNPAID * REQUESTED && { open: 0 }
    // For supplier 1 the name is undefined. It is left out rather than passed on, since
    // JSON.stringify would drop the field and lose the sample's name.
    const named = { order_sn, ...(suppliers_name && { suppliers_name }), goods_names }
    const order_id = addPurchase({ ...named, suppliers_id, status, ...times, ...paid })
    for (const { goods_id, goods_name, goods_attr, attr_value, stock } of bought) {
      const { wid, stock_id } = of(stock)
      // Goods on their way have arrived nowhere yet. Finished purchases have all 12 in one
      // warehouse.
      const arrived = status === 4 ? [{ wid, stock_id, lot_id: 1, quantity: 12 }] : []
      const what = { goods_id, goods_name, goods_attr, attr_value, wid, quantity: 12, arrived, returned: 0, returning: 0 }
      addPurchased({ ...what, order_id, suppliers_id })
    }
    if (!isAsked) continue
    const order = { id: order_id, order_sn, add_time, amount: '100.00' }
    const pay_log = [{ is_pay: 0, pay_type: 0, pay_name: '', pay_time: '', agent: -1, agent_name: '', payer: '', pay_money: '100.00' }]
    // The amount is in fen here and in yuan as text above: 10,000 is '100.00'. Requests stay
    // `unpaid: 1` even where the purchase has nothing open, so of 2,858 requests only 50 belong to
    // purchases left open.
    const asks = { general_type: 4, state: 1, waits_for: 0, unpaid: 1, amount: 10_000, suppliers_id, customer_id: 0, car_id: 0 }
    addRequest({ ...asks, costs: [], own: { account: '', orders: [order] }, pay_log, add_time, words: order_sn })
  }

  const addCustomer = adderOf('customers')
  const customers = Array.from({ length: CUSTOMERS }, (_, at) => {
    // There are only 400 names before the branch number, and every third customer has no number,
    // so many share a name.
    const name = `${of(SHOPS)}${of(PLACES)}${of(TRADES)}${at % 3 ? `${1 + (at % 40)}号店` : ''}`
    // Equals the sum of the open amounts below: 4,000 orders with 10,000 fen each.
    const debt = at ? 0 : OPEN * 10_000
    const mobile_phone = `139${10_000_000 + at}`
    return { customer_id: addCustomer({ name, mobile_phone, contacts: `${of('陈李张黄林吴')}经理`, arrears: debt, loose: 0 }), name }
  })

  const [addRepair, addInvoice] = ['repair_orders', 'invoices'].map(adderOf)
  for (let at = 0; at < REPAIRS; at++) {
    const add_time = timeOf(new Date(end - span * (1 - (at + 1) / REPAIRS)))
    const { customer_id, name: customer_name } = of(customers)
    addRepair({ customer_id, customer_name, order_sn: `WX${at}`, order_status: 4, add_time, written_at: add_time })
  }

  const [addOrder, addLine, addTrade, addMovement] = ['sales_orders', 'sales_lines', 'trade_lines', 'stock_movements'].map(adderOf)
  const [addMoney, addDebt, addSettled, addPrice] = ['money_ledger', 'customer_ledger', 'settlements', 'customer_prices'].map(adderOf)
  // Pairs of customer and variant that have a price already, so that each pair gets one record
  // however often it is bought.
  const prices = new Set()
  let open = OPEN
  for (let at = 0; at < ORDERS; at++) {
    // More is sold each year, and by day.
    const date = new Date(end - span * (1 - Math.sqrt((at + 1) / ORDERS)))
    // Hours 0 to 9 in UTC are 8 to 17 in the texts of timeOf, so sales fall in the daytime and
    // keep their date.
    date.setUTCHours(upTo(10), upTo(60), upTo(60))
    const add_time = timeOf(date)
    const isLarge = open > 0 && at % Math.floor(ORDERS / OPEN) === 0
    if (isLarge) open--
    // A few hundred buy most.
    const { customer_id, name: party_name } = isLarge ? customers[0] : customers[1 + Math.floor((CUSTOMERS - 1) * next() ** 3)]
    // The square favours the front of the list: half of the draws fall on the first 1,500 of 6,000
    // goods.
    const bought = Array.from({ length: 1 + upTo(3) }, () => goods[Math.floor(GOODS * next() ** 2)])
    const amount = 10_000
    const order_amount = amount * bought.length
    // The counter starts again after 10,000 orders. These span many days, so the date keeps the
    // numbers apart.
    const order_sn = `XS${add_time.slice(0, 10).replaceAll('-', '')}-${String(at % 10_000).padStart(4, '0')}`
    const goods_names = bought.map(({ goods_name }) => goods_name).join(' ')
    // One line's worth, however many lines the order has, so that the open amounts add up to the
    // customer's arrears.
    const open_amount = isLarge ? amount : 0
    const salesman_id = 1 + upTo(6)
    const order_id = addOrder({
      customer_id,
      customer_name: party_name,
      goods_names,
      order_sn,
      order_amount,
      add_time,
      written_at: add_time,
      send_time: add_time,
      order_status: 4,
      salesman_id: String(salesman_id),
      paid_at_once: 0,
      settled: order_amount - open_amount,
      open: open_amount,
    })
    // Works only while the quotient is whole. With a fraction, few orders would hit 0.
    if (at % (ORDERS / INVOICES) === 0)
      addInvoice({ side: 1, order_id, repair_id: 0, order_sn, party_id: customer_id, party_name, order_amount, add_time })
    const bill = { bill_kind: 'salesOrder', bill_id: order_id, bill_sn: order_sn, party_name, undoes: 0, add_time }
    bought.forEach(({ goods_id, goods_name, goods_attr, attr_value, stock }, place) => {
      const { wid, stock_id } = of(stock)
      // Two at 50 yuan make 100 yuan, which is the 10,000 fen of `amount`.
      const line = { goods_id, goods_name, goods_attr, attr_value, stock_id, wid, quantity: 2, price: '50', amount }
      const line_id = addLine({ ...line, order_id, customer_id, returned: 0, returning: 0 })
      // Only the first line counts as an order, so a sum over three lines gives 1 + 0 + 0 = 1.
      const first = place ? 0 : 1
      const traded = { goods_id, goods_attr, wid, line_id, quantity: 2, amount, cost: 8000, orders: first, head: first }
      addTrade({ ...bill, ...traded, kind: 'offline', is_return: 0, date: add_time, party_id: customer_id, salesman_id })
      addMovement({ ...bill, bill_type: 2, line_id, stock_id, wid, gid: goods_id, goods_attr, quantity: -2, balance: 100, value: -8000 })
      const paid = `${customer_id} ${goods_attr}`
      // In fen, the same 50 yuan as on the line.
      if (!prices.has(paid)) addPrice({ customer_id, goods_attr, price: 5000 })
      prices.add(paid)
    })
    const debt = { party_id: customer_id, money: 0, discount: 0, advance: 0, collected: 0 }
    addDebt({ ...bill, ...debt, amount: order_amount, balance: isLarge ? (OPEN - open) * amount : order_amount })
    // The large customer's orders stay open, so no payment is written for them.
    if (isLarge) continue
    // Half of them pay at once, the others a little later.
    const later = at % 2
    // A later payment is a bill of its own. One made at once is booked under the sales order
    // itself.
    const payment = later ? { ...bill, bill_kind: 'customerPayment', bill_id: 1000 + at, bill_sn: `SK${at}` } : bill
    // The negative amount cancels the debt just added, which brings the balance back to 0.
    addDebt({ ...payment, ...debt, amount: -order_amount, balance: 0, money: order_amount, collected: later })
    addMoney({ ...payment, amount: order_amount, party: 'customer' })
    if (later)
      addSettled({ ...payment, side: 'customer', party_id: customer_id, type: 1, document_id: order_id, amount: order_amount, let_off: 0 })
  }
  database.exec('COMMIT')
}

/**
 * Besides names, DH12 finds the thousand goods from DH12000 on, 139100 begins the phone number of
 * every added customer, and the last word finds no added goods.
 */
const WORDS = ['花生油', '香菇 5kg', '金穗香 大米', '洗洁精', 'DH12', '大润佳', '好邻居 南山', '阳光', '139100', '没有这个']
const word = (turn) => WORDS[turn % WORDS.length]

/** What forms and pickers ask for all day. */
export const DAILY = [
  { what: 'the warehouses of a form', path: '/api/warehouse/warehouse_list', fields: () => ({ page: 1 }) },
  { what: 'the picker of stock', path: '/api/order/search_swg_goods', fields: (turn) => ({ goods_name: word(turn), page: 1 }) },
  { what: 'the picker of goods', path: '/api/order/search_goods', fields: (turn) => ({ goods_name: word(turn), page: 1 }) },
  { what: 'the picker of customers', path: '/api/custom/get_customer_list', fields: (turn) => ({ keyword: word(turn), page: 1 }) },
  { what: 'the picker of suppliers', path: '/api/suppliers/get_list', fields: (turn) => ({ suppliers_name: word(turn) }) },
  { what: 'the picker of colleagues', path: '/api/admin/admin_list', fields: (turn) => ({ user_name: turn % 2 ? '' : '138', page: 1 }) },
  { what: 'the sales orders', path: '/api/order/get_list', fields: (turn) => ({ page: 1 + (turn % 3) }) },
  {
    what: 'the stock of a warehouse',
    path: '/api/warehouse/w_goods_list',
    // Warehouse 1, because it has all the added goods.
    fields: (turn) => ({ wid: 1, goods_name: word(turn), page: 1 }),
  },
  {
    what: 'the movements of some goods',
    path: '/api/warehouse/all_log',
    fields: (turn) => ({ in_out: '2', goods_name: word(turn), page: 1 }),
  },
]
