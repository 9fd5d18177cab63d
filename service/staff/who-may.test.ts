// @vitest-environment node
// Who may do what, written down a second time: a right that is named wrongly in an endpoint shows on no screen, since the owner
// holds them all. An endpoint that reviews, ships, touches money or accounts, names several rights, or is open to everybody adds its path.
import { afterAll, expect, test } from 'vitest'
import { may, type Needed, type Right, RIGHTS } from '../core/rights'
import { colleague } from '../testing/people'
import { sampleService } from '../testing/sample-company'

const service = sampleService()
afterAll(() => service.close())

/** What nobody may ask who holds every right but this one; under a `read` stand only endpoints that change nothing. */
const ONLY_WITH: Partial<Record<Right, string>> = {
  'sales.review': `
    beginning/beginning_sale_audit finance/apply_edit finance/confirm_back_apply finance/confirm_beginning_apply finance/offline_audit
    order/confirm_back`,
  'sales.ship': 'order/send_order',
  'purchasing.review': `
    beginning/beginning_purchase_audit finance/instorage_audit finance/purchase_audit finance/purchase_back_audit
    finance/purchase_beginning_apply finance/purchase_confirm_refuse`,
  'stock.review': 'produce/audit warehouse/direct_audit warehouse/direct_price warehouse/examine_stock',
  'finance.read': `
    beginning/beginning_pay_list beginning/beginning_receivable_list finance/balancelog_list finance/beginning_list
    finance/expenses_list finance/invoice_list finance/invoice_order finance/lease_audit_list finance/open_invoice_list
    finance/petty_cash finance/qk_list finance/receivable_audit finance/receivable_invoice_list finance/trading_details
    finance/trading_list finance/warranty_audit financing/rz_list`,
  'finance.write': `
    admin/agent_insert_batch beginning/insert_beginning_pay beginning/insert_beginning_receivable custom/pay dealer/pay
    finance/add_edit finance/agent_add_edit finance/expenses_add finance/expenses_cate_add finance/expenses_cate_del
    finance/invoice_order_save finance/invoice_update finance/open_invoice finance/petty_cash_add finance/receivable_invoice
    notice/confirm_pay_save supplier_purchase/batch_confirm_pay supplier_purchase/confirm_pay suppliers/pay`,
  'finance.review': `
    beginning/beginning_pay_audit beginning/beginning_receivable_audit finance/beginning_audit finance/beginning_pay_audit_confirm
    finance/beginning_receivable_audit_confirm finance/lease_audit finance/pay_form_audit finance/rollback_pay_form financing/rz_audit
    order/cash_form_audit order/rollback_cash_form`,
  'online.review': 'after_sale/agree_refuse supplier/audit_refund',
  'repairs.review': 'finance/offline_repair_audit',
  'members.review': `
    custom/apply_edit custom/change_card_status custom/facility_apply_audit custom/shipping_apply_audit custom/users_post_audit
    custom/users_shop_audit`,
  'contracts.review': 'finance/contract_audit',
  'staff.write': `
    admin/add_admin admin/admin_enabled admin/depart_add admin/depart_del admin/depart_edit admin/depart_one_trun admin/depart_trun
    admin/duty_edit_new admin/edit_admin admin/edit_admin_mobile_priv admin/edit_admin_priv admin/edit_role_mobile_priv
    admin/edit_role_priv admin/role_del`,
  'reports.read': `
    report/add_user report/after_report report/all_sale report/customer_arrears_list report/customer_month_total_offline
    report/customer_month_total_online report/customer_transactions report/customer_years_total_offline
    report/customer_years_total_online report/goods_report report/last_years_cash_report report/last_years_expenses_report
    report/last_years_pay_report report/last_years_report report/low_goods report/low_saleman report/online_goods_sale
    report/online_goods_sale_detail report/order_report report/payable_report report/receive_report report/star_goods
    report/star_saleman report/star_saleman_line report/supplier_transactions report/suppliers_arrears_list report/user_ranking
    report/user_report report/years_cash_report report/years_expenses_report report/years_in_out_report report/years_pay_report
    report/years_report supplier/get_goods_total supplier/get_goods_total_price`,
}

/** Any one of these rights is enough. */
const WITH_ONE_OF = {
  'contracts.read office.read': 'finance/contract_info',
  'contracts.write office.write': 'finance/add_edit_contract finance/contract_remove',
  'customers.read finance.read': 'custom/arrears_log',
  'customers.read goods.read': 'custom/rate_info custom/supplier_price_rate_info',
  'dealers.read finance.write': 'dealer/detail dealer/get_list dealer/log_list',
  'delivery.read office.read': 'notice/car_info notice/use_car_list',
  'delivery.write sales.ship': `
    shipping/add_edit shipping/add_edit_driver shipping/del_driver shipping/set_driver shipping/shipping_remove`,
  'delivery.write sales.ship office.write': 'notice/car_add',
  'finance.read purchasing.read': 'finance/pay_form_list supplier_purchase/pay_log supplier_purchase/purchase_pay_list_new',
  'finance.read sales.read': 'order/cash_form_info order/cash_form_list order/offline_over_pay_list order/offline_pay_list',
  'finance.write sales.write': 'order/add_edit_cash_form',
  'goods.read stock.read purchasing.read': 'goods/goods_lack goods/lack_goods_list',
  'goods.write sales.write stock.write': 'goods/add_goods_booking',
  'goods.write store.write': 'Category/add_edit_cate',
  'online.read delivery.read': 'supplier/order_info supplier/order_reviews supplier/shipping_info',
  'purchasing.read finance.read': 'beginning/beginning_purchase_info suppliers/account_info suppliers/detail suppliers/log_list',
  'purchasing.read reports.read': `
    suppliers/procurement_details_list suppliers/procurement_summary_list suppliers/sales_details_list suppliers/sales_summary_list`,
  'purchasing.write finance.write': 'suppliers/add_edit_account',
  'purchasing.write purchasing.review': 'beginning/beginning_purchase_add supplier_purchase/back',
  'purchasing.write purchasing.review stock.write': 'beginning/beginning_purchase_apply',
  'purchasing.write stock.write': 'supplier_purchase/beginning_send_order supplier_purchase/confirm_refuse',
  'repairs.read finance.read': 'after_sale/offline_repair_info',
  'repairs.review stock.review': 'repair/in_storage_audit',
  'repairs.write repairs.review': 'repair/del_repair_instorage',
  'sales.read finance.read': 'order/get_pay_list',
  'sales.write online.write repairs.write': 'after_sale/add_warranty',
  'sales.write sales.review': 'beginning/beginning_order_apply beginning/beginning_order_del beginning/beginning_sale_add',
  'sales.write sales.ship delivery.write delivery.deliver': 'order/confirm_order',
  'sales.write sales.ship sales.review': 'order/apply_edit',
  'stock.write purchasing.write': 'supplier_purchase/instorage',
  'stock.write stock.review': `
    warehouse/allot_audit warehouse/allot_del warehouse/allot_lot_add warehouse/allot_rollback warehouse/del_stock warehouse/edit_stock`,
}

const FOR_EVERYBODY = `
    /users/Share/get_regions Category/brand_list Category/cate_list Category/get_category Category/supplier_cate_list
    Finance/contract_list Finance/contract_list_sale admin/add_clock admin/admin_list admin/clock_check admin/clock_list
    admin/clock_set_list admin/depart_list admin/duty_edit admin/duty_info admin/duty_log_add admin/duty_log_info admin/duty_log_list
    admin/role_list custom/account_list custom/get_cate_customer custom/get_customer_list custom/get_rank_customer
    custom/search_customer_name finance/agent_list finance/expenses_cate finance/get_all_pay finance/get_pay_info goods/attr_open_list
    goods/goods_attr_info goods/goods_list goods/ratio_list index/ai_chat_log index/ai_reply notice/add notice/add_read notice/apply
    notice/apply_add notice/apply_edit notice/apply_info notice/apply_list notice/car_list notice/change_ps notice/del_genral
    notice/duty_log_list notice/get_audit_user notice/get_audit_user_list notice/get_customer_last_order notice/get_last_order
    notice/get_list notice/get_my_list notice/get_send_list notice/get_type notice/notice_feeback notice/notice_feeback_info notice/notice_info
    notice/one_apply_list notice/self_edit order/get_brand order/get_goods_cate order/get_shipping_type order/search_custom
    order/last_prices order/order_detail order/search_goods order/search_goods_lot order/search_swg_goods shipping/get_list shop/bill_list supplier/change_login
    supplier/create_qrcode supplier/get_info supplier/get_regions supplier/get_supplier_list supplier/login_out supplier/supplier_list
    supplier_purchase/one_detail supplier_purchase/order_detail
    suppliers/account_list suppliers/cat_list suppliers/get_list suppliers/search_scm_goods theme_activity/cate_list
    warehouse/warehouse_list`

const asked = (fits: (endpoint: { needs: Needed; deed?: unknown }) => boolean) =>
  [...service.endpoints].flatMap(([path, { open, needs, deed }]) =>
    !open && fits({ needs: needs!, deed }) ? [path.replace('/api/', '')] : [],
  )
const listed = (paths: string) => paths.trim().split(/\s+/)

test.each(Object.entries(ONLY_WITH) as [Right, string][])('whoever lacks %s alone is refused just this', (right, paths) => {
  const [group, action] = right.split('.')
  const reads = action === 'read'
  // Every other right of a group includes its `read`.
  const others = RIGHTS.filter((other) => other !== right && !(reads && other.startsWith(`${group}.`)))
  const person = colleague(service, ...others)
  expect(asked(({ needs, deed }) => !may(person, needs) && !(reads && deed)).sort()).toEqual(listed(paths).sort())
})

test('whoever has no right at all may ask just this', () => {
  const person = colleague(service)
  expect(asked(({ needs }) => may(person, needs)).sort()).toEqual(listed(FOR_EVERYBODY).sort())
})

test('where one of several rights is enough, it is one of just these', () => {
  const known = Object.entries(WITH_ONE_OF).flatMap(([rights, paths]) => listed(paths).map((path) => `${path}: ${rights}`))
  const named = [...service.endpoints].flatMap(([path, { needs }]) =>
    Array.isArray(needs) ? `${path.replace('/api/', '')}: ${needs.join(' ')}` : [],
  )
  expect(named.sort()).toEqual(known.sort())
})
