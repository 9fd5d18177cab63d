import { paths as contractsPaths } from '@/app/areas/contracts/paths'
import { paths as customersPaths } from '@/app/areas/customers/paths'
import { paths as dealersPaths } from '@/app/areas/dealers/paths'
import { paths as fieldWorkPaths } from '@/app/areas/field-work/paths'
import { paths as financePaths } from '@/app/areas/finance/paths'
import { paths as goodsPaths } from '@/app/areas/goods/paths'
import { paths as hotelsPaths } from '@/app/areas/hotels/paths'
import { paths as membersPaths } from '@/app/areas/members/paths'
import { paths as noticesPaths } from '@/app/areas/notices/paths'
import { paths as onlineOrdersPaths } from '@/app/areas/online-orders/paths'
import { paths as openingBalancesPaths } from '@/app/areas/opening-balances/paths'
import { paths as purchasingPaths } from '@/app/areas/purchasing/paths'
import { paths as recruitmentPaths } from '@/app/areas/recruitment/paths'
import { paths as reportsPaths } from '@/app/areas/reports/paths'
import { paths as staffPaths } from '@/app/areas/staff/paths'
import { paths as storefrontPaths } from '@/app/areas/storefront/paths'
import type { ModuleEntry } from '@/app/controls/icon-grid/entries'
import { paths } from './paths'

// Other places count on the positions, so an entry that has gone is marked "#" and stays.
export const MAIN_FUNCTION_GRID_LIST: ModuleEntry[] = [
  { name: '平台通知', icon: 'bell', url: noticesPaths.menu },
  { name: '销售管理', icon: 'cart', url: customersPaths.menu },
  { name: '采购管理', icon: 'bag', url: purchasingPaths.menu },
  { name: '物流管理', icon: 'truck', url: goodsPaths.menu },
  { name: '财务管理', icon: 'wallet', url: financePaths.menu },
  { name: '店铺管理', icon: 'shop', url: storefrontPaths.menu },
  { name: '报表统计', icon: 'chart', url: reportsPaths.menu },
  { name: '消息管理', icon: 'chat', url: noticesPaths.messages },
  { name: '生产管理', icon: 'building', url: '#' },
  { name: '售后管理', icon: 'headset', url: onlineOrdersPaths.afterSalesMenu },
  { name: '行政管理', icon: 'briefcase', url: paths.administration },
  { name: '职责管理', icon: 'today', url: staffPaths.dutyMenu },
  { name: '合同管理', icon: 'contract', url: contractsPaths.menu },
  { name: '技术管理', icon: 'wrench', url: '#' },
  { name: '市场管理', icon: 'trend', url: '#' },
  { name: '广告管理', icon: 'megaphone', url: storefrontPaths.adverts },
  { name: '期初管理', icon: 'scales', url: openingBalancesPaths.menu },
  { name: '分销管理', icon: 'network', url: dealersPaths.distributionMenu },
  { name: '酒店管理', icon: 'bed', url: hotelsPaths.menu },
  { name: '会员管理', icon: 'people', url: membersPaths.menu },
  { name: '打卡管理', icon: 'pin', url: fieldWorkPaths.menu },
  { name: '招聘管理', icon: 'hire', url: recruitmentPaths.menu },
]
