import { paths as paymentsPaths } from '@/app/areas/payments/paths'
import { type PageTable, screenWith } from '@/app/platform/page-stack'
import type { FormKind } from './entry/order'
import { paths } from './paths'

const orderForm = (kind: FormKind) => screenWith(() => import('./entry/OrderForm.vue'), { kind })

const PLANS = 'pages7-business/business_management/offline_plan'
const ORDERS = 'pages7-business/business_management/offline_order'

export default {
  [paths.list]: () => import('./list/OfflineOrderList.vue'),
  [`${ORDERS}/offline_order_details/offline_order_details`]: () => import('./OrderDetails.vue'),
  [`${ORDERS}/offline_order_pay/offline_order_pay`]: () => import('./list/CustomerOrders.vue'),
  [`${ORDERS}/add_equipment_warranty_number/add_equipment_warranty_number`]: () => import('./EquipmentWarranty.vue'),
  [paths.merge]: () => import('./OrderMerge.vue'),
  [paths.export]: () => import('./OrderExport.vue'),
  'page-integrate-finance/finance-order-audit/finance-order-audit': () => import('./review/SalesReview.vue'),
  [paths.add]: orderForm('add'),
  [`${ORDERS}/edit_offline_order/edit_offline_order`]: orderForm('edit'),
  [paths.plans]: () => import('./plans/PlanList.vue'),
  [`${PLANS}/edit_offline_plan/edit_offline_plan`]: orderForm('plan'),
  [paymentsPaths.receipt]: () => import('./collection/CustomerReceipt.vue'),
  'pages8-financial/financial_Management/document_review/sales_order_review/sales_order_review': () => import('./review/ReceiptReview.vue'),
} satisfies PageTable
