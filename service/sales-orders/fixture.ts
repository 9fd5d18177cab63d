// For tests of sales: each gets a fresh company with one customer and two well stocked stock rows, and ends with the check of the books.
import { beforeEach } from 'vitest'
import type { ReplyEnvelope } from '@/contract/envelope'
import type { OrderDetail } from '@/contract/sales-orders'
import { checkBooks } from '../books/check/check-books'
import { PayAccounts } from '../books/tables/money'
import { Customers } from '../books/tables/parties'
import { StockRows, type StoredStock } from '../books/tables/stock'
import type { Booker } from '../core/endpoints'
import type { Service } from '../core/service'
import type { Records } from '../core/store'
import { addCustomer } from '../customers/register'
import { sampleService } from '../testing/sample-company'

export let service: Service
export let call: Booker
export let records: Records
export let ask: <T = unknown>(path: string, fields?: object) => ReplyEnvelope<T>
export let customerid: number
export let rows: [StoredStock, StoredStock]

beforeEach(() => {
  service = sampleService()
  const { app_token } = service.handle('/api/index/login', { user_name: 'admin', password: 'password' }).data as { app_token: string }
  call = service.sessions.find(app_token)!
  records = call.records
  ask = <T>(path: string, fields = {}) => service.handle(path, { app_token, ...fields }) as ReplyEnvelope<T>
  customerid = addCustomer(records, { name: '好又多' }).customer_id
  rows = records.find(StockRows, { where: { goods_number: { above: 50 } }, order: ['id'], limit: 2 }) as typeof rows
  return () => {
    checkBooks(service)
    service.close()
  }
})

export const detail = (order_id: number) => ask<OrderDetail>('/api/order/order_detail', { order_id }).data
export const customer = () => records.get(Customers, customerid)!
export const stock = () => records.get(StockRows, rows[0].id)!
/** fen in the till */
export const till = () => records.first(PayAccounts, { pay_type: 1 })!.balance
