// What every company has from its first day on, so that its first order can be written, shipped and collected.
import { STARS } from '@/contract/customers'
import { Roles } from '../core/rights'
import { Accounts, Companies, type Company } from '../core/session'
import type { Kind, Store, Where } from '../core/store'
import { CustomerGrades } from '../customers/tables'
import { ShippingPoints } from '../delivery/tables'
import { PayAccounts } from '../finance/tables'
import { GoodsCategories } from '../goods/tables'
import { Departments } from '../staff/tables'
import { BillTexts } from '../storefront/tables'
import { Warehouses } from '../warehouses/tables'

/** The general categories of goods. A shop's own ones are added by its staff. */
const GOODS = ['粮油调味', '酒水饮料', '休闲食品', '生鲜冷冻', '日用百货', '个护清洁', '文具办公', '五金家电', '服装鞋帽', '其他商品']
const DEPARTMENTS = ['销售部', '仓储部', '财务部', '采购部']
const ROLES = ['销售员', '仓管员', '会计', '采购员']
/** The kind of text that heads a sales bill. */
const SALES_TITLE = 4

/** Adds only what the company lacks. */
export function furnish(store: Store, { supplier_id, supplier_name }: Company) {
  const records = store.company(supplier_id)
  const founder = records.first(Accounts, {}, ['id'])
  function give<T extends object, Id extends string>(kind: Kind<T, Id>, rows: Omit<T, Id>[], where: Where = {}) {
    if (!records.count(kind, where)) for (const row of rows) records.add(kind, row)
  }

  const [contact, phone] = [founder?.user_name ?? '', founder?.mobile_phone ?? '']
  give(Warehouses, [{ w_name: '总仓', ismain: 1, region: '', region_name: '', region_address: '', contact, phone }], { ismain: 1 })
  const point = { contacts: contact, mobile_phone: phone, address: '' }
  give(ShippingPoints, [
    { ...point, shipping_type: 1, shipping_name: '本店' },
    { ...point, shipping_type: 4, shipping_name: '送货上门' },
  ])
  give(BillTexts, [{ bill_type_id: SALES_TITLE, marke: `${supplier_name}销售单` }], { bill_type_id: SALES_TITLE })
  const till = { payment_name: '', account: '', payment_account: '', account_number: '', bname: '', bname2: '', pay_config: '' }
  for (const [pay_type, pay_name] of [
    [1, '现金'],
    [3, '微信'],
    [4, '支付宝'],
  ] as const)
    give(PayAccounts, [{ ...till, pay_type, pay_name, is_open: 1, balance: 0 }], { pay_type })

  give(
    CustomerGrades,
    STARS.map((rank_name, at) => ({ rank: at + 1, rank_name, price_rate: '' })),
  )
  give(
    GoodsCategories,
    GOODS.map((cat_name, sort) => ({ cat_name, parent_id: 0, sort })),
  )
  give(
    Departments,
    DEPARTMENTS.map((depart_name) => ({ depart_name })),
  )
  give(
    Roles,
    ROLES.map((role_name) => ({ role_name })),
  )
}

/** Companies that were opened before something was added here get it at the next start. */
export const furnishCompanies = (store: Store) =>
  store.transaction(() => {
    for (const company of store.company(0).find(Companies)) furnish(store, company)
  })
