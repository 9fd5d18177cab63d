// A small new company, and dice to choose among its records. The same seed gives the same choices.
import '@/service/areas'
import { REPAIR_WAREHOUSE } from '@/contract/warehouses'
import { stockRowOf } from '@/service/books/stock'
import { GoodsItems, Variants } from '@/service/books/tables/goods'
import { Suppliers } from '@/service/books/tables/parties'
import { GoodsLots, type StoredStock, Warehouses } from '@/service/books/tables/stock'
import { CompanyCars } from '@/service/cars/tables'
import { refuse } from '@/service/core/fields'
import { Service } from '@/service/core/service'
import type { Kind } from '@/service/core/store'
import { addCustomer } from '@/service/customers/register'
import { Dealers } from '@/service/dealers/tables'
import { ShippingPoints } from '@/service/delivery/tables'
import { Agents, ExpenseCategories } from '@/service/finance/tables'
import { addMember, bindMember } from '@/service/members/register'
import { openCompany } from '@/service/sign-in/companies'
import { colleague, owner } from '../people'

/** Two customers, two suppliers, two kinds of goods and three warehouses: so few that documents keep meeting. */
export function openFirm(seed: number) {
  const service = new Service({ log: (line) => console.error(line) })
  openCompany(service.store, '乱中有序商行', { user_name: '老板', mobile_phone: '13900000001' })
  const boss = owner(service)
  const { records } = boss
  function make(path: string, fields: object) {
    const { status, msg } = service.handle(`/api/${path}`, { app_token: boss.app_token, ...fields })
    if (status < 0) throw new Error(`${path}: ${msg}`)
  }
  for (const name of ['甲', '乙']) {
    make('suppliers/add_edit', { suppliers_name: name })
    make('goods/add_edit_goods', { goods_name: name, unit: '个', shop_price: '20', in_price: '10', is_on_sale: 1 })
    make('goods/set_ratio', { goods_id: records.first(GoodsItems)!.goods_id, ratio: '箱_12_240' })
  }
  make('warehouse/add_edit', { w_name: '分仓', ismain: 0 })
  make('warehouse/add_edit', { w_name: '维修仓', ismain: REPAIR_WAREHOUSE })
  make('finance/agent_add_edit', { agent_name: '出纳' })
  make('dealer/add_edit', { suppliers_name: '经销商' })
  make('notice/car_add', { car_number: '粤B12345', user_id: boss.user_id })
  const customers = ['好又多', '隔壁'].map((name) => addCustomer(records, { name }).customer_id)
  const members = ['13900000002', '13900000003'].map((phone) => addMember(records, { user_name: phone, mobile_phone: phone }).user_id)
  bindMember(records, customers[0]!, members[0]!)
  const warehouses = records.find(Warehouses, { order: ['id'] }).map(({ w_id }) => w_id)
  const rows = warehouses.flatMap((wid) =>
    records.find(Variants).map(({ goods_id, goods_attr_id }) => stockRowOf(records, { wid, gid: goods_id, goods_attr: goods_attr_id })),
  )

  let state = seed * 7919
  const chance = () => (state = (state * 48_271) % 2_147_483_647) / 2_147_483_647
  const pick = <T>(...choices: T[]): T => choices[Math.floor(chance() * choices.length)]!
  const mostly = <Usual, Odd extends unknown[]>(usual: Usual, ...odd: Odd): Usual | Odd[number] =>
    chance() < 0.93 ? usual : pick<Odd[number]>(...odd)
  const batch = ({ goods_attr, wid }: StoredStock) => pick(...records.find(GoodsLots, { where: { goods_attr, wid }, limit: 3 }))
  return {
    ...boss,
    /** For a step of several requests: nothing of it stays where one is refused. */
    must(path: string, fields: object) {
      const { status, msg } = service.handle(`/api/${path}`, { app_token: boss.app_token, ...fields })
      if (status < 0) refuse(msg)
    },
    clerk: colleague(service),
    customers,
    suppliers: records.find(Suppliers).map(({ suppliers_id }) => suppliers_id),
    members,
    warehouses,
    rows,
    shipping_id: records.first(ShippingPoints)!.shipping_id,
    category: records.first(ExpenseCategories)!.id,
    agent: records.first(Agents)!.agent_id,
    car_id: records.first(CompanyCars)!.id,
    dealer_id: records.first(Dealers)!.suppliers_id,
    pick,
    mostly,
    /** One of the latest records that fit, now and then one that does not; an empty one where there is none. */
    some: <T extends object, C extends string>(kind: Kind<T, string, C>, fits: (record: T) => unknown = () => true): Partial<T> =>
      pick(
        ...records
          .find(kind, { limit: 60 })
          .filter(mostly(fits, () => true))
          .slice(0, 6),
      ) ?? {},
    /** One or two lines of a list text. */
    lines: (line: () => unknown[]) => Array.from({ length: pick(1, 1, 2) }, () => line().join('_')).join(),
    quantity: () => mostly(pick(1, 1, 2, 2.5, 0.333, 3, 7), 0, -1, 0.0015, '0.0000001', '9'.repeat(30)),
    price: () => mostly(pick<number | string>(10, '1.05', '0.945', '3.333', 8, 5, 0), -3, '9'.repeat(8), '9'.repeat(400)),
    rate: () => pick(100, 100, 90, 33.3),
    /** Today, else the year before or a day ahead. */
    date: () => mostly('', '2025-12-31', '2026-02-02', '2099-12-31'),
    way: () => pick('', '1', '1', '2', '3'),
    payName: () => mostly(pick('现金', '微信'), '', '备用金', '没有的账户'),
    batchId: (row: StoredStock) => pick(0, 0, 0, batch(row)?.id ?? 0),
    batchNumber: (row: StoredStock) => batch(row)?.goods_lot_number ?? '',
  }
}

export type Firm = ReturnType<typeof openFirm>

/** The fields of a request, by its path without "/api/". Under a name without "/" stands what is done outside this app. */
export type Steps = Record<string, () => object | void>
