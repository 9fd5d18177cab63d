// What the two lists of online sales share.
import { byDates, byText, type Filter } from '@/app/controls/filter-list/filters'
import { dateText } from '@/contract/time'

/** As "2026-2-7". */
const shortDate = (time?: number) => dateText(time).replaceAll('-0', '-')

export const onlineList = (...more: Filter[]) => ({
  search: { field: 'goods_name', placeholder: '请输入商品名称' },
  filters: [byDates(), byText('goods_attr', '规格名称'), ...more],
  given: { start_time: shortDate(Date.now() - 7 * 86_400_000), end_time: shortDate() },
  footer: { loading: '正在加载中', end: '没有更多数据（当前筛选条件）', empty: '没有更多数据（当前筛选条件）' },
})

/** The period is set from the start, so it stays in sight while the filters are folded away. */
export const periodText = ({ start_time, end_time }: Record<string, unknown>) =>
  start_time || end_time ? `${start_time || '最早'} ~ ${end_time || '今天'}` : '全部日期'
