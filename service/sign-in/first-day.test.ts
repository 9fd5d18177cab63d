import { expect, test } from 'vitest'
import type { ReplyEnvelope } from '@/contract/envelope'
import '../areas'
import { furnishCompanies } from '../core/furnishing'
import { Service } from '../core/service'
import { Accounts, Companies } from '../core/session'
import { addCustomer } from '../customers/register'
import { openCompany } from './companies'

const founder = { user_name: '何芽', mobile_phone: '13911112222' }

/** As companies were opened before they got anything but an account. */
function bareCompany({ store }: Service) {
  const { supplier_id } = store.company(0).add(Companies, { supplier_name: '老店', logo: '', balance: 0 })
  const rest = { password: '', is_enabled: 1, depart_id: 0, role_id: 0, headimg: '', add_time: '' }
  store.company(supplier_id).add(Accounts, { ...founder, ...rest })
  furnishCompanies(store)
  return supplier_id
}

test.each([
  ['a company that has just opened', ({ store }: Service) => openCompany(store, '新芽食品商行', founder)],
  ['a company opened before', bareCompany],
])('%s writes, passes and ships its first order', (_, open) => {
  const service = new Service({ log: (line) => console.error(line) })
  const records = service.store.company(open(service))
  const account = records.first(Accounts)!
  const app_token = service.sessions.open(account.user_id)
  const ask = <T = Record<string, never>[]>(path: string, fields = {}) => {
    const reply = service.handle(path, { app_token, ...fields }) as ReplyEnvelope<T>
    expect(reply).not.toMatchObject({ status: -1 })
    return reply.data
  }
  const { goods_id } = ask<{ goods_id: number }>('/api/goods/add_edit_goods', { goods_name: '大米', shop_price: '46' })
  const [stock] = ask<{ id: number; goods_attr: number }[]>('/api/order/search_swg_goods', { page: 1 })
  ask('/api/warehouse/direct_add', { goods_list: `_${goods_id}_${stock!.goods_attr}_20_大米____38_` })
  const [entry] = ask('/api/warehouse/direct_list', { audit_status: '2' })
  ask('/api/warehouse/direct_audit', { id: entry!.audit_id_list, audit_status: '1' })
  const [points] = ask<{ shipping_list: { shipping_id: number }[] }[]>('/api/order/get_shipping_type')
  const [titles] = ask<{ marke_list: { marke: string }[] }[]>('/api/shop/bill_list', { bill_type_id: '4' })
  const { id } = ask<{ id: number }>('/api/order/add', {
    goods_list: `${goods_id}_3_100_${stock!.goods_attr}___${stock!.id}_46_0_0`,
    customerid: addCustomer(records, { name: '第一位客户' }).customer_id,
    shipping_id: points!.shipping_list[0]!.shipping_id,
    print_title: titles!.marke_list[0]!.marke,
    wid: ask<{ w_id: number }[]>('/api/warehouse/warehouse_list', { page: 1 })[1]!.w_id,
    cash_type: 1,
    cash_way: '3',
    pay_account: '微信',
  })
  ask('/api/finance/offline_audit', { id, status: '2' })
  ask('/api/order/send_order', { id })
  expect(ask('/api/goods/goods_info', { goods_id })).toMatchObject({ w_number: 17 })
  expect(ask('/api/supplier/get_info')).toMatchObject({ y_cash_money: '138.00' })
  service.close()
})
