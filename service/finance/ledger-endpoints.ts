// The ledger: every movement of money. An area whose orders are paid at once shows them behind their entries by a file
// `ledger-orders.ts`, which exports a `LedgerOrders` by default.
import { BILL_KINDS, type BillKind } from '@/contract/books'
import {
  TRADING_TYPE,
  TRADING_TYPE_NAMES,
  type TradingDetails,
  type TradingEntry,
  type TradingOrder,
  type TradingType,
} from '@/contract/finance'
import { yuan } from '@/contract/money'
import { accountName } from '../books/money'
import { type MoneyEntry, MoneyLedger, PayAccounts } from '../books/tables/money'
import { collected } from '../core/collected'
import { days, endpoint, found, nothing, rows } from '../core/endpoints'
import { day, id, text } from '../core/fields'
import { paging } from '../core/paging'
import type { Records, Where } from '../core/store'

export interface LedgerOrders {
  bill_kind: BillKind
  type: TradingType
  /** undefined for an order that has been deleted since */
  order(records: Records, id: number): TradingOrder | undefined
}

const orderKinds = () => collected<LedgerOrders>('ledger-orders.ts')
const ordersOf = ({ bill_kind }: MoneyEntry) => orderKinds().find((kind) => kind.bill_kind === bill_kind)

const [IN, OUT] = [{ above: 0 }, { below: 0 }]

/** The classic list asks for a type, and by `status` for a direction: "1" in, "2" out. */
function classicFilter(type: string, status: string): Where<typeof MoneyLedger> {
  const any = status === '1' ? [{ amount: IN }] : status === '2' ? [{ amount: OUT }] : undefined
  const asked = Number(type)
  if (!asked) return { any }
  const orders = orderKinds()
  if (asked < TRADING_TYPE.received || asked > TRADING_TYPE.paid)
    return { any, bill_kind: orders.filter((kind) => kind.type === asked).map((kind) => kind.bill_kind) }
  const others = Object.keys(BILL_KINDS).filter((name) => !orders.some((kind) => kind.bill_kind === name))
  return { any, bill_kind: others, amount: asked === TRADING_TYPE.received ? IN : OUT }
}

function entryRow(entry: MoneyEntry, pay_account = ''): TradingEntry {
  const { amount, balance, add_time } = entry
  const type = ordersOf(entry)?.type ?? (amount > 0 ? TRADING_TYPE.received : TRADING_TYPE.paid)
  const change_desc = `${entry.reason} ${entry.bill_sn}`.trim()
  return {
    trading_id: entry.id,
    change_time: add_time,
    user_name: entry.party_name ?? '',
    pay_account,
    change_money: yuan(amount),
    before_money: yuan(balance - amount),
    after_money: yuan(balance),
    change_desc,
    type,
    type_name: TRADING_TYPE_NAMES[type],
    transaction_details: change_desc,
    trading_price: yuan(amount),
    id_time: add_time,
    add_time,
  }
}

export default {
  /** The newest first. The account is given by its name or by its id. */
  '/api/finance/trading_list': endpoint(
    'finance.read',
    { page: paging(), start_time: day('开始时间'), end_time: day('结束时间'), pay_account: text(), type: text(), status: text() },
    ({ page, start_time, end_time, pay_account, type, status }, { records }) => {
      const accounts = records.find(PayAccounts)
      const chosen = accounts.filter((each) => each.pay_name === pay_account || String(each.id) === pay_account).map((each) => each.id)
      // One account is said as one value: only then does its index give the order too.
      const account_id = pay_account ? (chosen.length === 1 ? chosen[0] : chosen) : undefined
      const entries = records.find(MoneyLedger, {
        where: { account_id, add_time: days(start_time, end_time), ...classicFilter(type, status) },
        order: ['-add_time', '-id'],
        ...page,
      })
      return rows(entries.map((entry) => entryRow(entry, accounts.find((each) => each.id === entry.account_id)?.pay_name)))
    },
  ),

  '/api/finance/trading_details': endpoint('finance.read', { trading_id: id() }, ({ trading_id }, { records }) => {
    const entry = records.get(MoneyLedger, trading_id)
    if (!entry) return nothing('没有找到这条交易记录')
    return found<TradingDetails>({
      id_time: entry.add_time,
      pay_name: accountName(records, entry.account_id),
      trading_price: yuan(entry.amount),
      order_sn: entry.bill_sn,
      ...ordersOf(entry)?.order(records, entry.bill_id),
    })
  }),
}
