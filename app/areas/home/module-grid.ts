import type { ModuleEntry } from '@/app/controls/icon-grid/entries'

// Other places count on the positions, so an entry that has gone is marked "#" and stays.
export const MAIN_FUNCTION_GRID_LIST: ModuleEntry[] = [
  { name: '平台通知', icon: 'bell', url: '/pages19-platform-message/index' },
  { name: '销售管理', icon: 'cart', url: '/pages7-business/business_management/business_management' },
  { name: '采购管理', icon: 'bag', url: '/pages7-business/Procurement-invoicing-massage/Procurement-invoicing-massage' },
  { name: '物流管理', icon: 'truck', url: '/pages9-logistics/logistics_management/logistics_management' },
  { name: '财务管理', icon: 'wallet', url: '/pages8-financial/financial_Management/financial_Management' },
  { name: '店铺管理', icon: 'shop', url: '/pages16-store-construction/store_construction/store_construction' },
  { name: '报表统计', icon: 'chart', url: '/pages15-report/report_statistics/report_statistics' },
  { name: '消息管理', icon: 'chat', url: '/pages12-message/message_management/message_management' },
  { name: '生产管理', icon: 'building', url: '#' },
  { name: '售后管理', icon: 'headset', url: '/pages-after-sales/after-sales-massage/after-sales-massage' },
  { name: '行政管理', icon: 'briefcase', url: '/pages3-administration/administration/administration' },
  { name: '职责管理', icon: 'today', url: '/page-duty/duty-message/duty-message' },
  { name: '合同管理', icon: 'contract', url: '/pages-contract/contract-massage/contract-massage' },
  { name: '技术管理', icon: 'wrench', url: '#' },
  { name: '市场管理', icon: 'trend', url: '#' },
  { name: '广告管理', icon: 'megaphone', url: '/pages4-advertising/advertising_management/advertising_management/advertising_management' },
  { name: '期初管理', icon: 'scales', url: '/pages6-beginning/beginning_management/beginning_management' },
  { name: '分销管理', icon: 'network', url: '/pages2/distribution/distribution_management/distribution_management' },
  { name: '酒店管理', icon: 'bed', url: '/pages-hotel/hotel-management/hotel-management' },
  { name: '会员管理', icon: 'people', url: '/pages-users/no-user-massage/no-user-massage' },
  { name: '打卡管理', icon: 'pin', url: '/pages18-location/location-mode/location-mode' },
  { name: '招聘管理', icon: 'hire', url: '/pages-recruit/recruit-massage/recruit-massage' },
]
