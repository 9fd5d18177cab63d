import type { AreaFunctions } from '@/app/shell/function-tree'

const HERE = '/pages7-business/business_management'

export default {
  sales: [
    { name: '客户列表', path: `${HERE}/customer_management/customer_management` },
    { name: '新增客户', path: `${HERE}/customer_management/add_customer/add_customer` },
    { name: '客户分类', path: `${HERE}/grouping_settings/grouping_settings` },
    { name: '客户等级', path: `${HERE}/customer_management/customer_management?key=isShow_level` },
    { name: '等级价格比例', path: `${HERE}/level_setting/level_setting` },
    { name: '今日浏览', path: `${HERE}/browse_records/browse_records` },
    { name: '销售管理', path: `${HERE}/business_management` },
  ],
} satisfies AreaFunctions
