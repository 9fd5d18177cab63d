// The menus of sales and business.
import { paths as dealersPaths } from '@/app/areas/dealers/paths'
import { paths as directPurchasingPaths } from '@/app/areas/direct-purchasing/paths'
import { paths as marketingPaths } from '@/app/areas/marketing/paths'
import { paths as onlineOrdersPaths } from '@/app/areas/online-orders/paths'
import { paths as paymentsPaths } from '@/app/areas/payments/paths'
import { paths as promotionsPaths } from '@/app/areas/promotions/paths'
import { paths as purchasingPaths } from '@/app/areas/purchasing/paths'
import { paths as reportsPaths } from '@/app/areas/reports/paths'
import { paths as salesOrdersPaths } from '@/app/areas/sales-orders/paths'
import { paths as salesReturnsPaths } from '@/app/areas/sales-returns/paths'
import { paths as suppliersPaths } from '@/app/areas/suppliers/paths'
import { paths as tendersPaths } from '@/app/areas/tenders/paths'
import { paths as themeActivitiesPaths } from '@/app/areas/theme-activities/paths'
import type { ModuleEntry } from '@/app/controls/icon-grid/entries'
import { paths } from './paths'

const customer_management: ModuleEntry[] = [
  { name: '客户分类列表', icon: 'people', url: `${paths.list}?key=isShow_classification` },
  { name: '客户等级列表', icon: 'star', url: `${paths.list}?key=isShow_level` },
  { name: '查找客户', icon: 'search', url: `${paths.list}?key=isShow_info` },
  { name: '新增客户', icon: 'hire', url: paths.add },
  { name: '客户收款', icon: 'coin', url: paymentsPaths.receipt },
  { name: '分类设置', icon: 'grid', url: paths.categories },
  { name: '等级价格', icon: 'percent', url: paths.gradePrices },
  { name: '今日浏览', icon: 'eye', url: paths.browsed },
]

const order_management: ModuleEntry[] = [
  { name: '销售开单', icon: 'cart', url: salesOrdersPaths.add },
  { name: '线下订单', icon: 'list', url: salesOrdersPaths.list },
  { name: '计划单', icon: 'calendar', url: salesOrdersPaths.plans },
  { name: '退货开单', icon: 'undo', url: salesReturnsPaths.add },
  { name: '销售退货单', icon: 'list', url: salesReturnsPaths.list },
  { name: '线上订单', icon: 'bag', url: onlineOrdersPaths.list },
  { name: '期初退货单', icon: 'scales', url: salesReturnsPaths.openingList },
  { name: '订单导出', icon: 'download', url: reportsPaths.sales },
]

const activity_management: ModuleEntry[] = [
  { name: '拼团', icon: 'people', url: marketingPaths.groupBuying },
  { name: '优惠促销', icon: 'tag', url: marketingPaths.promotions },
  { name: '拍卖', icon: 'megaphone', url: marketingPaths.auctions },
  { name: '预售', icon: 'calendar', url: marketingPaths.preSales },
  { name: '秒杀', icon: 'quick', url: marketingPaths.flashSales },
  { name: '红包', icon: 'packet', url: marketingPaths.redEnvelopes },
  { name: '拼单', icon: 'link', url: promotionsPaths.groupOrders },
  { name: '抽奖', icon: 'star', url: promotionsPaths.lotteries },
  { name: '赠品活动', icon: 'gift', url: promotionsPaths.gifts },
  { name: '主题活动', icon: 'flag', url: themeActivitiesPaths.list },
]

const supply_chain_management: ModuleEntry[] = [
  { name: '采购开单', icon: 'bag', url: purchasingPaths.add },
  { name: '采购单', icon: 'list', url: purchasingPaths.list },
  { name: '供货商', icon: 'building', url: suppliersPaths.list },
  { name: '客户直采订单', icon: 'truck', url: directPurchasingPaths.orders },
  { name: '客户直采申请', icon: 'approve', url: directPurchasingPaths.applications },
  { name: '平台直采', icon: 'link', url: directPurchasingPaths.platformOrders },
  { name: '招标邀请', icon: 'megaphone', url: tendersPaths.list },
  { name: '经销商', icon: 'network', url: dealersPaths.list },
  { name: '经销商分组', icon: 'grid', url: dealersPaths.groups },
  { name: '分销商', icon: 'split', url: dealersPaths.distribution },
]

export const BUSINESS_MENU = [
  { title: '客户管理', entries: customer_management },
  { title: '销售管理', entries: order_management },
  { title: '活动管理', entries: activity_management },
  { title: '供应链管理', entries: supply_chain_management },
]
