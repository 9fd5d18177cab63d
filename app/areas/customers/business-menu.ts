// The menus of sales and business. An entry shows as soon as its page exists.
import type { ModuleEntry } from '@/app/controls/icon-grid/entries'

const HERE = '/pages7-business/business_management'
const ACTIVITIES = `${HERE}/event_management`
const PROMOTIONS = '/pages-promotion-management'

const customer_management: ModuleEntry[] = [
  { name: '客户分类列表', icon: 'people', url: `${HERE}/customer_management/customer_management?key=isShow_classification` },
  { name: '客户等级列表', icon: 'star', url: `${HERE}/customer_management/customer_management?key=isShow_level` },
  { name: '查找客户', icon: 'search', url: `${HERE}/customer_management/customer_management?key=isShow_info` },
  { name: '新增客户', icon: 'hire', url: `${HERE}/customer_management/add_customer/add_customer` },
  { name: '分类设置', icon: 'grid', url: `${HERE}/grouping_settings/grouping_settings` },
  { name: '等级价格', icon: 'percent', url: `${HERE}/level_setting/level_setting` },
  { name: '今日浏览', icon: 'eye', url: `${HERE}/browse_records/browse_records` },
  { name: '客户收款', icon: 'coin', url: '/pages7-business/order-offline-pay-list/order-offline-pay-list' },
]

const order_management: ModuleEntry[] = [
  { name: '销售开单', icon: 'cart', url: `${HERE}/offline_order/add_offline_order/add_offline_order` },
  { name: '线下订单', icon: 'list', url: `${HERE}/offline_order/offline_order` },
  { name: '计划单', icon: 'calendar', url: `${HERE}/offline_plan/offline_plan` },
  { name: '销售退货', icon: 'undo', url: `${HERE}/offline_order/back_billing_add/back_billing_add` },
  { name: '线上订单', icon: 'bag', url: `${HERE}/online_order/online_order` },
  { name: '订单合并', icon: 'copy', url: `${HERE}/order_consolidation/order_consolidation` },
  { name: '订单导出', icon: 'download', url: `${HERE}/order_export/order_export` },
  { name: '期初销售单', icon: 'scales', url: `${HERE}/beginning_sale_management/beginning_sale_list/beginning_sale_list` },
]

const activity_management: ModuleEntry[] = [
  { name: '拼团', icon: 'people', url: `${ACTIVITIES}/group_buying_activities/group_buying_activities` },
  { name: '优惠促销', icon: 'tag', url: `${ACTIVITIES}/promotions/promotions` },
  { name: '拍卖', icon: 'megaphone', url: `${ACTIVITIES}/auction_activity/auction_activity` },
  { name: '预售', icon: 'calendar', url: `${ACTIVITIES}/pre-sale_activities/pre-sale_activities` },
  { name: '秒杀', icon: 'quick', url: `${ACTIVITIES}/spike_activity/spike_activity` },
  { name: '红包', icon: 'packet', url: `${ACTIVITIES}/red_envelope_management/red_envelope_management` },
  { name: '拼单', icon: 'link', url: `${PROMOTIONS}/activity-pin-dan-list/activity-pin-dan-list` },
  { name: '抽奖', icon: 'star', url: `${PROMOTIONS}/activity-prize-list/activity-prize-list` },
  { name: '礼品活动', icon: 'gift', url: `${PROMOTIONS}/activity-gift-list/activity-gift-list` },
  { name: '主题活动', icon: 'flag', url: '/pages-activity-list/theme-activity-Index/theme-activity-Index' },
]

const supply_chain_management: ModuleEntry[] = [
  { name: '采购开单', icon: 'bag', url: `${HERE}/purchase_management/purchase_order_2/purchase_order_2` },
  { name: '采购单', icon: 'list', url: `${HERE}/purchase_management/purchase_receipt_2/purchase_receipt_2` },
  { name: '采购单（旧版）', icon: 'paper', url: '/pages7-business/purchase_order_plan/purchase_order_plan' },
  { name: '采购开单（旧版）', icon: 'paper', url: `${HERE}/purchase_management/purchase_order/purchase_order` },
  { name: '供应商', icon: 'building', url: `${HERE}/supplier_management/supplier_management` },
  { name: '直采订单', icon: 'truck', url: `${HERE}/supply_chain_management/direct_purchase_order_list/direct_purchase_order_list` },
  {
    name: '直采申请',
    icon: 'approve',
    url: `${HERE}/supply_chain_management/direct_purchase_customer_application/direct_purchase_customer_application`,
  },
  { name: '平台直采', icon: 'link', url: '/pages-suppliers-massage/suppliers-scm-order-list/suppliers-scm-order-list' },
  { name: '招标邀请', icon: 'megaphone', url: '/pages-suppliers-massage/procurement-invite-list/procurement-invite-list' },
  { name: '经销商', icon: 'network', url: `${HERE}/dealer_management/dealer_management` },
  { name: '经销商分组', icon: 'grid', url: `${HERE}/dealer_group/dealer_group` },
  { name: '分销管理', icon: 'split', url: `${HERE}/distribution_management/distribution_management` },
]

export const BUSINESS_MENU = [
  { title: '客户管理', entries: customer_management },
  { title: '销售管理', entries: order_management },
  { title: '活动管理', entries: activity_management },
  { title: '供应链管理', entries: supply_chain_management },
]
