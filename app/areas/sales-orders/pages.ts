import { type PageTable, screenWith } from '@/app/platform/page-stack'
import type { FormKind } from './entry/order'

const orderForm = (kind: FormKind) => screenWith(() => import('./entry/OrderForm.vue'), { kind })

const PLANS = 'pages7-business/business_management/offline_plan'
const ORDERS = 'pages7-business/business_management/offline_order'

export default {
  [`${ORDERS}/offline_order`]: () => import('./list/OfflineOrderList.vue'),
  [`${ORDERS}/offline_order_details/offline_order_details`]: () => import('./OrderDetails.vue'),
  [`${ORDERS}/offline_order_pay/offline_order_pay`]: () => import('./list/CustomerOrders.vue'),
  [`${ORDERS}/add_equipment_warranty_number/add_equipment_warranty_number`]: () => import('./EquipmentWarranty.vue'),
  'pages7-business/business_management/order_consolidation/order_consolidation': () => import('./OrderMerge.vue'),
  'pages7-business/business_management/order_export/order_export': () => import('./OrderExport.vue'),
  'page-integrate-finance/finance-order-audit/finance-order-audit': () => import('./review/SalesReview.vue'),
  [`${ORDERS}/add_offline_order/add_offline_order`]: orderForm('add'),
  [`${ORDERS}/edit_offline_order/edit_offline_order`]: orderForm('edit'),
  [`${PLANS}/offline_plan`]: () => import('./plans/PlanList.vue'),
  [`${PLANS}/edit_offline_plan/edit_offline_plan`]: orderForm('plan'),
  'pages7-business/order-offline-pay-list/order-offline-pay-list': () => import('./collection/CustomerReceipt.vue'),
  'pages8-financial/financial_Management/document_review/sales_order_review/sales_order_review': () => import('./review/ReceiptReview.vue'),
} satisfies PageTable
