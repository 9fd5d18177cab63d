// The goods lines of a tender while it is written. They have no price: that is what the bidders are asked for.
import type { GoodsLine } from '@/app/pickers/goods-lines/goods-lines'
import type { CatalogueRow } from '@/app/pickers/goods/goodsGoodsList.vue'
import type { TenderLine } from '@/contract/tenders'

export type Line = GoodsLine & Pick<TenderLine, 'unit_list' | 'product_ratio'>

export const lineFromTender = ({ goods_number, ...line }: TenderLine): Line => ({
  ...line,
  id: '',
  wid: '',
  piece_number: String(goods_number),
  unit_price: '',
  rate: '100',
})

export const lineFromGoods = ({ goods_id, goods_name = '', goods_thumb = '', attr_value = '', unit = '', unit_list }: CatalogueRow) =>
  lineFromTender({
    goods_id,
    goods_name,
    goods_thumb,
    goods_attr: '',
    attr_value,
    product_id: '',
    unit: unit_list[0]?.unit_name ?? unit,
    product_ratio: 1,
    unit_list,
    goods_number: 1,
  })

export const sentLine = ({
  goods_id,
  goods_attr,
  goods_name,
  attr_value,
  product_id,
  unit,
  unit_list,
  piece_number,
  product_ratio,
}: Line) => ({
  id: '',
  goods_id,
  goods_attr_id: goods_attr,
  goods_name,
  attr_value,
  product_id,
  unit,
  unit_list,
  goods_number: piece_number,
  product_ratio: unit_list.find(({ unit_name }) => unit_name === unit)?.unit_ratio ?? product_ratio,
})
