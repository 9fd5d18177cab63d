// The state that pages share: who is signed in, and the figures and counters of the workbench.
import { reactive } from 'vue'
import { REFUSED } from '@/contract/envelope'
import { readNumber } from '@/contract/money'
import type { WorkbenchFigure, WorkbenchRecord } from '@/contract/home'
import { storage } from '@/app/platform/device'
import { closeAside, closeOtherTabs, pages, type Query, reLaunch, setTabBadge, TABS, takeUp, topPage } from '@/app/platform/page-stack'
import { apiResquest, askService, SIGN_IN_PAGE } from './request'

export interface AccountRecord {
  user_id?: number
  user_name?: string
  supplier_balance?: string
  supplier_id?: number
  supplier_name?: string
  app_token?: string
}

export const userStore = reactive({ app_token: '', user_info: {} as AccountRecord, isLogin: false })

const freshWorkbench = () => ({
  supplier_work_data: {} as WorkbenchRecord,
  /** unread notices */
  no_read_message_num: 0,
  /** approvals that wait for the user, and unread copies */
  no_read_message_num_2: 0,
  msg_number: 0,
  user_order_number: 0,
  wait_send: 0,
})
export const supplierWorkbench = reactive(freshWorkbench())

export const setNoRead = (count: number) => (supplierWorkbench.no_read_message_num = count)
export const setNoRead2 = (count: number) => (supplierWorkbench.no_read_message_num_2 = count)

/** Counters come as numbers or texts: 2 and "3" are 5. Where one is missing there is no sum, and it counts 0. */
export const sumOf = (record: WorkbenchRecord, ...names: WorkbenchFigure[]) =>
  names.reduce((sum, name) => sum + (readNumber(record[name]) ?? NaN), 0) || 0

export const openWork = (record: WorkbenchRecord) =>
  sumOf(record, 'plat_notice', 'my_notice', 'audit_number', 'read_number', 'user_order_number', 'wait_send')

export function login({ token, user_info }: { token: string; user_info: AccountRecord }) {
  Object.assign(userStore, { app_token: token, user_info, isLogin: true })
  storage.set('app_token', token)
  storage.set('user_info', user_info)
}

/** At the start of the app: takes up the sign-in that the phone remembers. False when there is none. */
export function restoreSignIn(): boolean {
  const token = storage.get<string>('app_token')
  if (token) login({ token, user_info: storage.get<AccountRecord>('user_info') ?? {} })
  return storage.get('login_status') === 1
}

/** Where the sign-in page leads: to the link that its address holds, unless somebody else had that open. */
export const linkFrom = ({ link, of }: Query) => (link && (!of || of === String(userStore.user_info.user_id)) ? link : TABS[0]!)

/** After a sign-in: whoever was here before goes on where the last one ended, anybody else begins anew. */
export async function goOn(before?: number) {
  if (before === userStore.user_info.user_id && takeUp()) return
  const [first] = pages.stack
  // At once: where the next page does not arrive, another tap on the sign-in must not bring them back.
  closeAside()
  await reLaunch(linkFrom(first?.path === SIGN_IN_PAGE ? first.query : {}))
}

/** When another tab signs in, this one goes on with the new token, or starts again when it is another account. */
export function followOtherTabs() {
  window.addEventListener('storage', ({ key, newValue }) => {
    if (!key?.endsWith('user_info') || !newValue) return
    const before = userStore.user_info.user_id
    restoreSignIn()
    if (before === userStore.user_info.user_id && topPage()?.path !== SIGN_IN_PAGE) return
    Object.assign(supplierWorkbench, freshWorkbench())
    void goOn(before)
  })
}

function forgetFigures() {
  Object.assign(supplierWorkbench, freshWorkbench())
  storage.remove('BENCH_DATA')
  setTabBadge(1, '')
}

/** Makes the account of a sign-in or switch the present one, everywhere at once. False when the reply holds no sign-in. */
export function takeOver(record: AccountRecord | undefined): boolean {
  if (!record?.app_token) return false
  forgetFigures()
  storage.set('login_account_now', record.user_name)
  storage.set('user_id', record.user_id)
  storage.set('login_status', 1)
  storage.set('suppId', record.supplier_id)
  storage.set('supplierbalance', record.supplier_balance)
  login({ token: record.app_token, user_info: record })
  // They show what belongs to the former account, such as its talk with the assistant.
  closeOtherTabs()
  return true
}

const LOGIN_KEYS = ['app_token', 'user_info', 'supplierbalance', 'suppId', 'BENCH_DATA', 'user_id', 'login_status', 'login_account_now']

export function logout() {
  const { app_token } = userStore
  forgetFigures()
  apiResquest({ API_URL: '/api/supplier/login_out', data: { app_token } }).catch(() => {})
  void reLaunch(SIGN_IN_PAGE)
  Object.assign(userStore, { app_token: '', user_info: {}, isLogin: false })
  for (const key of LOGIN_KEYS) storage.remove(key)
}

/** Names and balance may have changed since the sign-in. */
function keepHead({ user_name, supplier_name, supplier_balance }: WorkbenchRecord) {
  if (!user_name) return
  const user_info = { ...userStore.user_info, user_name, supplier_name, supplier_balance }
  userStore.user_info = user_info
  storage.set('user_info', user_info)
  storage.set('supplierbalance', supplier_balance)
  storage.set('login_account_now', user_name)
}

let asked = 0
let answered = 0

/** The figures as they stand now. Nothing when the service refuses, or when another account or a newer answer has overtaken them. */
export async function workbenchRecord(): Promise<WorkbenchRecord | undefined> {
  const turn = ++asked
  const token = storage.get('app_token')
  const { status, data } = await askService('/api/supplier/get_info')
  if (status === REFUSED || !data || typeof data !== 'object' || token !== storage.get('app_token') || turn < answered) return
  answered = turn
  keepHead(data)
  return data
}

/** Shows the last known figures at once and replaces them with the service's when they come. */
export async function initWorkData() {
  const cached = storage.get<WorkbenchRecord>('BENCH_DATA')
  if (cached) supplierWorkbench.supplier_work_data = cached
  const record = await workbenchRecord().catch(() => undefined)
  if (!record) return
  storage.set('BENCH_DATA', record)
  supplierWorkbench.supplier_work_data = record
  setNoRead(sumOf(record, 'plat_notice', 'my_notice'))
  setNoRead2(sumOf(record, 'audit_number', 'read_number'))
  supplierWorkbench.msg_number = sumOf(record, 'msg_number')
  supplierWorkbench.user_order_number = sumOf(record, 'user_order_number')
  supplierWorkbench.wait_send = sumOf(record, 'wait_send')
  const open = openWork(record)
  setTabBadge(1, open > 99 ? '...' : open > 0 ? String(open) : '')
}
