import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  store: [
    {
      name: '店铺管理',
      children: [
        { name: '店铺信息', path: paths.information },
        { name: '商城店铺首页', path: paths.webShop },
        { name: '票据', path: paths.billTexts },
        { name: '打印模板', path: paths.layouts },
        { name: '分店管理', path: paths.branches },
      ],
    },
    {
      name: '宣传资料',
      children: [
        { name: '广告管理', path: paths.adverts },
        { name: '公司资讯', path: paths.news },
        { name: '文章分类', path: paths.categories },
        { name: '店铺相册', path: paths.photos },
        { name: '项目手册', path: paths.manuals },
      ],
    },
  ],
} satisfies AreaFunctions
