// The figures of the workbench home, as "/api/supplier/get_info" answers them.

/** Amounts: whole fen inside the service, yuan texts on the way to the app. */
export const WORKBENCH_AMOUNTS = [
  // sold today, online and offline
  'money',
  'offline_money',
  // sold this month, online and offline, and together
  'y_order_online_money',
  'y_order_offline_money',
  'y_money',
  'y_purchase_money',
  // collected, paid out and spent this month
  'y_cash_money',
  'y_pay_money',
  'y_expenses_money',
  // receivable and payable: in all, and what this month added
  'customer_arrears_money',
  'customer_arrears_money_add',
  'suppliers_arrears_money',
  'suppliers_arrears_money_add',
  // the value of the stock
  'goods_total_price',
] as const

export const WORKBENCH_COUNTS = [
  // visits to the shop today, and visitors who became customers
  'scan_num',
  'p_customer_num',
  // orders today, online and offline
  'total_num',
  'offline_total_num',
  // orders this month, online and offline, and together
  'y_order_online_num',
  'y_order_offline_num',
  'y_order_num',
  // customers dealt with this month, and all of them
  'customer_active_total',
  'customer_total',
  // units in stock
  'goods_w_total',
  // the duty records of the user, 0 for none
  'today_duty_id',
  'yesterday_duty_id',
  // what waits for the user: notices, approvals, copies to read, payments to confirm, messages
  'plat_notice',
  'my_notice',
  'audit_number',
  'read_number',
  'pay_audit_number',
  'msg_number',
  // member orders to handle, and orders that wait to be shipped: those of the web shop, and those that staff wrote
  'user_order_number',
  'wait_send',
  'offline_wait_send',
  // online orders by state
  'wait_pay',
  'wait_recieve',
  'finished',
] as const

type Amount = (typeof WORKBENCH_AMOUNTS)[number]
type Count = (typeof WORKBENCH_COUNTS)[number]
export type WorkbenchFigure = Amount | Count

interface WorkbenchHead {
  supplier_name?: string
  value?: string
  /** who is signed in, and the balance of the company on the platform where they may see it */
  user_name?: string
  supplier_balance?: string
}

export type WorkbenchRecord = WorkbenchHead & Partial<Record<WorkbenchFigure, string | number>>
