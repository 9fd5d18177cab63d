// @vitest-environment node
import { expect, test } from 'vitest'
import { EDITED_SINCE, type ReplyEnvelope, type Reviewed } from '@/contract/envelope'
import { digestOf, writeReading } from '@/contract/reading'
import { timeText } from '@/contract/time'
import { balancesOf, openBooks } from '../books/check/check-books'
import { Customers, Suppliers } from '../books/tables/parties'
import { Warehouses } from '../books/tables/stock'
import { buying } from '../purchasing/fixture'
import { colleague, named } from '../testing/people'

interface Document {
  /** id 0 writes it; with its id it is edited, so that it comes to another amount */
  write: (id: number, amount: number) => ReplyEnvelope
  /** as its reviewer's list or details show it */
  read: (id: number) => Reviewed | undefined
  pass: (id: number, revision: string) => ReplyEnvelope
}

function company() {
  const owner = openBooks()
  const { ask, records, service } = owner
  const shop = buying(service)
  const customerid = ask('/api/custom/add_edit', { name: '好又多' }).data.customer_id
  const goods = ask('/api/order/search_swg_goods', { page: 1, limit: 50 }).data.find(({ goods_number }) => Number(goods_number) > 20)!
  const goodsLine = (price: number) => `${goods.gid}_1_100_${goods.goods_attr}___${goods.id}_${price}`
  return { ...owner, shop, customerid, goods, goodsLine, repairs: records.first(Warehouses, { ismain: -1 })!.w_id }
}

const documents: Record<string, (given: ReturnType<typeof company>) => Document> = {
  'a sales order': ({ ask, customerid, goods, goodsLine }) => ({
    write: (id, price) =>
      id
        ? ask('/api/order/edit', { id, goods_list: `${goodsLine(price)}_0_0_${goods.id}` })
        : ask('/api/order/add', { customerid, cash_type: 2, goods_list: `${goodsLine(price)}_0_0` }),
    read: (id) => ask('/api/finance/order_audit', { page: 1, type: '1' }).data.find((row) => row.id === id),
    pass: (id, revision) => ask('/api/finance/offline_audit', { id, status: '2', revision }),
  }),
  'a purchase': ({ ask, shop }) => ({
    write: (purchase_id, price) => shop.purchase(shop.line(1, price), { purchase_id }),
    read: (id) => ask('/api/finance/purchase_all_audit', { page: 1, type: '1' }).data.find((row) => row.id === id),
    pass: (id, revision) => ask('/api/finance/purchase_audit', { id, status: '1', revision }),
  }),
  'a return bill': ({ ask, customerid, goodsLine }) => ({
    write: (order_id, price) =>
      ask('/api/beginning/beginning_sale_add', { order_id, customerid, pay_type: 2, goods_list: `${goodsLine(price)}_` }),
    read: (order_id) => ask('/api/beginning/beginning_order_info', { order_id }).data,
    pass: (id, revision) => ask('/api/beginning/beginning_sale_audit', { id, status: '1', revision }),
  }),
  "what is asked back of an order's line": ({ ask, customerid, goods, goodsLine }) => {
    const { id: order_id } = ask('/api/order/add', { customerid, cash_type: 2, goods_list: `${goodsLine(4000)}_0_0` }).data
    ask('/api/finance/offline_audit', { id: order_id, status: '2' })
    ask('/api/order/send_order', { id: order_id })
    const line = () => ask('/api/order/order_detail', { order_id }).data.goods_info[0]!
    return {
      write: (_, price) => ({
        ...ask('/api/order/back_order', { back_list: `${line().id}_0.5_${price}_5_${goods.wid}__` }),
        data: { id: line().id },
      }),
      read: line,
      pass: (id, revision) => ask('/api/order/confirm_back', { id, status: '2', revision }),
    }
  },
  'one of the payment forms decided together': ({ ask, shop }) => {
    const bought = shop.buy(shop.line(1, 9000)).id
    const form = { suppliers_id: shop.suppliers_id, bill_type: '1', pay_type: 'cash', pay_name: '现金' }
    const save = (pay_form_id: number, id: number, amount: number) =>
      ask('/api/supplier_purchase/batch_confirm_pay', { ...form, pay_form_id, pay_list: `${id}_${amount}`, total_pay_price: amount })
    const beside = save(0, shop.buy().id, 5).data.id
    const listed = (id: number) => ask('/api/finance/pay_form_list', { page: 1 }).data.find((row) => row.id === id)!
    return {
      write: (id, amount) => save(id, bought, amount),
      read: listed,
      pass: (id, revision) =>
        ask('/api/finance/pay_form_audit', { id: `${beside},${id}`, status: '1', revision: `${listed(beside).revision},${revision}` }),
    }
  },
  'a count': ({ ask, goods }) => {
    const counted = () => ask('/api/warehouse/stock_list', { page: 1 }).data[0]!
    return {
      write(id, check_number) {
        if (id) return ask('/api/warehouse/edit_stock', { id, check_number })
        return { ...ask('/api/warehouse/add_stock', { goods_list: `${goods.id}_${check_number}__` }), data: { id: counted().id } }
      },
      read: counted,
      pass: (_, revision) => ask('/api/warehouse/examine_stock', { order_sn: counted().order_sn, audit_status: '1', revision }),
    }
  },
  'a repair order': ({ ask, customerid, goodsLine, user_id }) => ({
    write: (id, repair_cost) => {
      const { shipping_id } = ask('/api/shipping/get_list', { page: 1 }).data[0]!
      const order = { id, customerid, shipping_id, cash_type: 2, salesman_id: user_id, repair_cost }
      return ask('/api/after_sale/repair_insert_edit', { ...order, goods_list: `${goodsLine(1)}_` })
    },
    read: (id) => ask('/api/after_sale/offline_repair_info', { id }).data,
    pass: (id, revision) => ask('/api/finance/offline_repair_audit', { id, status: 2, revision }),
  }),
  'goods for repairs': ({ ask, goods, repairs }) => {
    const entered = () => ask('/api/repair/repair_in', { page: 1 }).data[0]!
    return {
      write(id, cost_price) {
        const line = { goods_id: goods.gid, goods_attr: goods.goods_attr, goods_number: 1, shop_price: 1, cost_price, w_id: repairs }
        const order_sn = id ? entered().order_sn : ''
        return { ...ask('/api/repair/add_repair_instorage', { goods_list: [line], audit_status: '0', order_sn }), data: { id: 1 } }
      },
      read: entered,
      pass: (_, revision) => ask('/api/repair/in_storage_audit', { order_sn: entered().order_sn, revision }),
    }
  },
  'a contract': ({ ask, customerid }) => ({
    write: (id, amount) => {
      const contract = { id, type: '2', contract_obj: customerid, contract_sn: 'HT1', goods_list: [], image: [], photo: [] }
      return ask('/api/finance/add_edit_contract', { ...contract, amount })
    },
    read: (id) => ask('/api/Finance/contract_list', { status: '-2', page: 1 }).data.find((row) => row.id === id),
    pass: (id, revision) => ask('/api/finance/contract_audit', { id, status: '2', revision }),
  }),
  'a claim for expenses': ({ ask, service, user_id }) => {
    const writer = colleague(service)
    const category = ask('/api/finance/expenses_cate').data[0]!.id
    return {
      write: (id, amount) => {
        const claim = { id, general_type: 2, reson: '车费', audit_id: user_id, image: [], apply_time: timeText() }
        return writer.ask(`/api/notice/${id ? 'self_edit' : 'apply_add'}`, { ...claim, bx_type: `${category}_${amount}`, bx_money: amount })
      },
      read: (id) => ask('/api/notice/apply_info', { id }).data,
      pass: (id, revision) => ask('/api/notice/apply_edit', { id, type: 'apply', audit_status: '1', revision }),
    }
  },
  'an order of another company': ({ ask, records, service }) => {
    const seller = named(service, '金穗粮油')
    const { suppliers_id } = records.find(Suppliers).find(({ is_scm }) => is_scm === 2)!
    const goods = ask('/api/suppliers/search_scm_goods', { suppliers_id, page: 1 }).data[0]!
    return {
      write: (scm_order_id, price) => {
        const { goods_id, goods_name, unit, goods_attr_id, attr_value } = goods
        const goods_list = [goods_id, goods_name, unit, 1, price, goods_attr_id, attr_value].join('_')
        return ask('/api/suppliers/insert_scm_order', { suppliers_id, scm_order_id, goods_list })
      },
      read: (id) => seller.ask('/api/custom/get_scm_order_list', { page: 1 }).data.find((row) => row.id === id),
      pass: (id, revision) => seller.ask('/api/custom/confirm_scm_order', { id, status: '1', revision }),
    }
  },
}

test.each(Object.entries(documents))('%s is decided on as it was seen', (_, given) => {
  const shop = company()
  const { write, read, pass } = given(shop)
  const written = write(0, 10)
  const id = (written.data as { id: number }).id
  expect(written.status, written.msg).toBeGreaterThanOrEqual(0)
  const seen = read(id)!.revision
  const edited = write(id, 4000)
  expect(edited.status, edited.msg).toBeGreaterThanOrEqual(0)
  const before = balancesOf(shop.records)
  expect(pass(id, seen)).toMatchObject({ status: -1, msg: EDITED_SINCE, editedSince: true })
  expect(balancesOf(shop.records)).toEqual(before)
  const passed = pass(id, read(id)!.revision)
  expect(passed.status, passed.msg).toBeGreaterThanOrEqual(0)
})

test('what only hangs on a document leaves it as it was seen, and so does a save without changes', () => {
  const { ask, customerid, goodsLine } = company()
  const { id } = ask('/api/order/add', { customerid, cash_type: 2, goods_list: `${goodsLine(80)}_0_0` }).data
  const detail = () => ask('/api/order/order_detail', { order_id: id }).data
  const { revision, goods_info } = detail()
  ask('/api/order/edit', { id, goods_list: `${goodsLine(80)}_0_0_${goods_info[0]!.id}` })
  expect(ask('/api/finance/offline_audit', { id, status: '2', revision }).status).toBe(1)

  const form = { customer_id: customerid, pay_list: `${id}_80`, total_pay_price: 80, pay_type: 'cash' }
  expect(ask('/api/order/add_edit_cash_form', form).status).toBe(1)
  expect(detail().two_pay).toBe(1)
  expect(ask('/api/order/send_order', { id, revision }).status).toBe(1)
  for (const wrong of ['x', `${revision}0`, { toString: 1 }, [[]]])
    expect(ask('/api/order/confirm_order', { id, revision: wrong }).status).toBe(-1)
})

test('an edit is about the record as its form had read it', () => {
  const { ask, service, records, app_token, customerid: customer_id } = company()
  const detail = () => ask('/api/custom/get_user_info', { customer_id }).data
  const read = (path = '/api/custom/get_user_info') => writeReading({ path, fields: { customer_id }, digest: digestOf(detail()) })
  const save = (contacts: string, asRead?: string, key?: string) =>
    service.handle('/api/custom/add_edit', { app_token, customer_id, name: '好又多', contacts }, { asRead, key })
  const before = read()
  const edited = { status: -1, readBefore: true }

  const first = save('周敏', before, 'a')
  expect(first.status).toBe(0)
  expect(save('周明', before)).toMatchObject(edited)
  // Sent again it gets its reply; changed since then, it is about the record as the first sending left it.
  expect(save('周敏', before, 'a')).toEqual(first)
  expect([save('周明', before, 'a').status, detail().contacts]).toEqual([0, '周明'])
  // Without a reading it is stored as ever, and so it is with one that says nothing.
  for (const asRead of [undefined, '%', read('/api/custom/add_edit'), read('/api/no/such')]) expect(save('周强', asRead).status).toBe(0)
  expect(save('周敏', before, 'a')).toMatchObject(edited)
  expect(save('周强', Array(6).fill(read()).join()).status).toBe(-1)

  const last = read()
  records.remove(Customers, customer_id)
  expect(save('周敏', last)).toMatchObject({ status: -1, msg: '没有找到这个客户' })
})
