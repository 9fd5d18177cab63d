import type { Sample } from '../core/sample'
import { ThemeActivityCategories } from './tables'

export function make({ records }: Sample) {
  for (const [at, [cate_name, cate_desc]] of (
    [
      ['新品品鉴', '邀请客户到店试吃新品'],
      ['工厂参观', '带客户走进供货商的生产线'],
      ['客户答谢', '年节聚会与答谢活动'],
      ['线下培训', '陈列、仓储和销售技巧'],
    ] as const
  ).entries()) {
    records.add(ThemeActivityCategories, { cate_name, cate_desc, sort_order: String(at + 1), is_show: at < 3 ? 1 : 0 })
  }
}
