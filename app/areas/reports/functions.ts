/*
 * Lays out the report functions as a tree, in which an entry has either a path of its own or
 * children that do. The paths come from `paths`, and `pages.ts` binds the same values to
 * components, so an entry leads nowhere unless its path is bound there.
 */
import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

/**
 * Not every path has an entry: the sales preview, for one, needs a customer and a period in its
 * query and is reached from the sales report.
 */
export default {
  reports: [
    { name: '经营年报', path: paths.year },
    { name: '业务流水', path: paths.flow },
    { name: '客户欠款', path: paths.customerArrears },
    { name: '应收明细', path: paths.receivables },
    { name: '供货商欠款', path: paths.supplierArrears },
    { name: '应付明细', path: paths.payables },
    { name: '客户往来', path: paths.customerTransactions },
    { name: '供货商往来', path: paths.supplierTransactions },
    { name: '回款年报', path: paths.receipts },
    { name: '付款年报', path: paths.payments },
    { name: '费用年报', path: paths.expenses },
    { name: '库存统计', path: paths.stock },
    {
      name: '销售排行',
      children: [
        { name: '本月往来客户', path: paths.onlineCustomers },
        { name: '明星客户', path: paths.bestCustomers },
        { name: '明星商品', path: paths.bestGoods },
        { name: '落后商品', path: paths.worstGoods },
        { name: '明星业务', path: paths.bestSalesmen },
        { name: '落后业务', path: paths.worstSalesmen },
      ],
    },
    { name: '线上销售排行', path: paths.onlineRanking },
    { name: '线上销售明细', path: paths.onlineLines },
    { name: '销售报告', path: paths.sales },
    {
      name: '统计概况',
      children: [
        { name: '会员统计', path: paths.members },
        { name: '订单统计', path: paths.orders },
        { name: '商品统计', path: paths.goods },
        { name: '售后统计', path: paths.afterSales },
      ],
    },
  ],
} satisfies AreaFunctions
