import { randomBytes } from 'node:crypto'
import { STARS } from '@/contract/customers'
import { clock } from '../core/clock'
import { Accounts, Companies, type Company, hashPassword } from '../core/session'
import type { Store } from '../core/store'
import { CustomerGrades } from '../customers/tables'
import { ShippingPoints } from '../delivery/tables'
import { PayAccounts } from '../finance/tables'
import { GoodsCategories } from '../goods/tables'
import { BillTexts } from '../storefront/tables'
import { Warehouses } from '../warehouses/tables'

/** The kind of text that heads a sales bill. */
const SALES_TITLE = 4
/** Where money comes in, by the codes of `PayAccounts`. */
const TILLS = [
  [1, '现金'],
  [3, '微信'],
  [4, '支付宝'],
] as const
/** The general categories of goods. A shop's own ones are added by its staff. */
const GOODS = ['粮油调味', '酒水饮料', '休闲食品', '生鲜冷冻', '日用百货', '个护清洁', '文具办公', '五金家电', '服装鞋帽', '其他商品']

interface Founder {
  user_name: string
  mobile_phone: string
  /** the person's number, where the person has accounts in other companies already */
  person?: number
}

/**
 * What a company needs to write, ship and collect its first order. Only what it lacks is added, so that companies opened
 * before get it too.
 */
function furnish(store: Store, { supplier_id, supplier_name }: Company) {
  const records = store.company(supplier_id)
  const { user_name: contact, mobile_phone: phone } = records.first(Accounts, {}, ['id'])!
  if (!records.count(Warehouses, { ismain: 1 }))
    records.add(Warehouses, { w_name: '总仓', ismain: 1, region: '', region_name: '', region_address: '', contact, phone })
  if (!records.count(ShippingPoints)) {
    const point = { contacts: contact, mobile_phone: phone, address: '' }
    records.add(ShippingPoints, { ...point, shipping_type: 1, shipping_name: '本店' })
    records.add(ShippingPoints, { ...point, shipping_type: 4, shipping_name: '送货上门' })
  }
  if (!records.count(BillTexts, { bill_type_id: SALES_TITLE }))
    records.add(BillTexts, { bill_type_id: SALES_TITLE, marke: `${supplier_name}销售单` })
  const account = { payment_name: '', account: '', payment_account: '', account_number: '', bname: '', bname2: '', pay_config: '' }
  for (const [pay_type, pay_name] of TILLS)
    if (!records.count(PayAccounts, { pay_type })) records.add(PayAccounts, { ...account, pay_type, pay_name, is_open: 1, balance: 0 })
  if (!records.count(CustomerGrades))
    STARS.forEach((rank_name, at) => records.add(CustomerGrades, { rank: at + 1, rank_name, price_rate: '' }))
  if (!records.count(GoodsCategories)) GOODS.forEach((cat_name, sort) => records.add(GoodsCategories, { cat_name, parent_id: 0, sort }))
}

export function openCompany(store: Store, supplier_name: string, { person, ...founder }: Founder) {
  const company = store.company(0).add(Companies, { supplier_name, logo: '', balance: 0 })
  const records = store.company(company.supplier_id)
  const { user_id } = records.add(Accounts, {
    ...founder,
    // Nobody knows this password: the founder sets one with a texted code.
    password: hashPassword(randomBytes(18).toString('base64')),
    is_enabled: 1,
    depart_id: 0,
    role_id: 0,
    headimg: '',
    person: 0,
    add_time: clock.now(),
  })
  records.change(Accounts, user_id, { person: person ?? user_id })
  furnish(store, company)
  return company.supplier_id
}

export const furnishCompanies = (store: Store) =>
  store.transaction(() =>
    store
      .company(0)
      .find(Companies)
      .forEach((company) => furnish(store, company)),
  )
