// The gifts of an activity as its form holds and sends them.
import { askService, quietly } from '@/app/shell/request'
import type { StockRow, UnitRow } from '@/contract/goods'
import type { Gift } from '@/contract/promotions'

export interface GiftGoodsLine extends Omit<Gift, 'goods_number' | 'product_ratio'> {
  unit_list: UnitRow[]
  goods_number: string | number
  product_ratio: string | number
}

type Goods = Pick<StockRow, 'goods_attr' | 'goods_name' | 'attr_value' | 'product_id'>

const goodsOf = (goods_id: number, { goods_attr, goods_name, attr_value, product_id }: Goods) => ({
  goods_id,
  goods_attr_id: goods_attr,
  goods_name,
  attr_value,
  product_id,
})

export const pickedLine = (row: StockRow): GiftGoodsLine => ({
  ...goodsOf(row.gid, row),
  unit: row.unit_list[0]?.unit_name ?? row.unit,
  unit_list: row.unit_list,
  goods_number: 1,
  product_ratio: row.unit_list[0]?.unit_ratio ?? 1,
})

async function unitsOf(goods_id: number): Promise<UnitRow[]> {
  const reply = await quietly(askService('/api/goods/goods_info', { goods_id })).catch(() => undefined)
  return reply?.data?.unit_list ?? []
}

/** The activity arrives only with all its lines, so that no save can lose one. Goods that cannot be read offer no units. */
export async function askGiftActivity(id: string) {
  const reply = await askService('/api/activity/gift_info', { id })
  const formList: GiftGoodsLine[] = await Promise.all(
    (reply.data?.goods_info ?? []).map(async (gift) => ({
      ...goodsOf(gift.goods_id, gift),
      unit: gift.unit,
      unit_list: await unitsOf(gift.goods_id),
      goods_number: gift.goods_number,
      product_ratio: gift.product_ratio,
    })),
  )
  return { ...reply, data: reply.data && { ...reply.data, formList } }
}
