import type { AreaFunctions } from '@/app/shell/function-tree'

const HERE = '/pages7-business/business_management'

export default {
  sales: [
    { name: '销售开单', path: `${HERE}/offline_order/add_offline_order/add_offline_order` },
    { name: '线下订单', path: `${HERE}/offline_order/offline_order` },
    { name: '计划单', path: `${HERE}/offline_plan/offline_plan` },
  ],
  finance: [
    { name: '销售审核', path: '/page-integrate-finance/finance-order-audit/finance-order-audit' },
    { name: '客户收款', path: '/pages7-business/order-offline-pay-list/order-offline-pay-list' },
    { name: '收款单审核', path: '/pages8-financial/financial_Management/document_review/sales_order_review/sales_order_review' },
  ],
} satisfies AreaFunctions
