// Of a very long order, lists have the first goods lines only. Whoever needs every line reads the order itself.
import { askService } from '@/app/shell/request'

interface Listed<T> {
  id: number
  goods_count: number
  goods_info: T[]
}

export const isCut = <T>({ goods_count, goods_info }: Pick<Listed<T>, 'goods_count' | 'goods_info'>) => goods_count > goods_info.length

export async function allSold<T>(order: Listed<T>) {
  if (!isCut(order)) return order.goods_info
  const { data } = await askService('/api/order/order_detail', { order_id: order.id })
  return data?.goods_info ?? order.goods_info
}

export async function allBought<T>(order: Listed<T>) {
  if (!isCut(order)) return order.goods_info
  const { data } = await askService('/api/supplier_purchase/order_detail', { order_id: order.id })
  return data?.goods_info ?? order.goods_info
}
