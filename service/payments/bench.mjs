export const sizes = { sales_orders: 100_000, purchase_orders: 100_000, receipt_forms: 20_000 }

const list = (what, path, fields) => ({ what, path, fields: (turn) => ({ page: 1 + (turn % 5), ...fields }), goal: { slowest: 15 } })

export const requests = [
  list("100000 orders, a page of one customer's open ones", '/api/order/offline_pay_list', { customer_id: 1 }),
  list("100000 purchase orders, a page of one supplier's open ones", '/api/supplier_purchase/purchase_pay_list_new', { suppliers_id: 1 }),
  list('100000 orders, a page of what is overdue', '/api/order/offline_over_pay_list', {}),
  list('20000 receipt forms, a page', '/api/order/cash_form_list', { start_time: '2020-01-01', end_time: '2099-12-31' }),
]
