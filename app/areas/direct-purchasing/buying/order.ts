// An order while either form writes it.
import { askOfPrices } from '@/app/pickers/goods-lines/far-prices'
import { amountOf, followUsual, type GoodsLine } from '@/app/pickers/goods-lines/goods-lines'
import type { OfferedGoods } from '@/app/pickers/goods/suppliersSearchScmGoods.vue'
import { askService } from '@/app/shell/request'
import { type BoughtLine, type ScmOrder, writeScmLines } from '@/contract/direct-purchasing'
import { rowsOf } from '@/contract/envelope'
import type { UnitRow } from '@/contract/goods'
import { sumOf, yuan } from '@/contract/money'

/** Its `id` is the specification's, as in the supplier's offer. */
export type Line = GoodsLine & { unit_list: UnitRow[] }

export const lineFromOrder = (line: Omit<BoughtLine, 'total_price'>): Line => ({
  id: line.goods_attr,
  goods_id: line.goods_id,
  goods_name: line.goods_name,
  goods_sn: line.goods_sn,
  goods_thumb: line.goods_thumb ?? '',
  goods_attr: line.goods_attr,
  attr_value: line.goods_attr_value ?? '',
  unit: line.unit,
  unit_list: line.unit_list ?? [],
  wid: '',
  goods_number: line.goods_number,
  piece_number: String(line.number),
  unit_price: line.shop_price,
  rate: '100',
})

export const lineFromOffer = (row: OfferedGoods): Line =>
  lineFromOrder({
    ...row,
    goods_name: row.goods_name ?? '',
    goods_sn: row.goods_sn ?? '',
    goods_thumb: row.goods_thumb ?? '',
    goods_attr: row.goods_attr_id,
    goods_attr_value: row.attr_value ?? '',
    goods_number: Number(row.goods_number),
    number: 1,
    shop_price: row.c_shop_price,
  })

/** Each unit has the price that the supplier sells it at. */
const offeredAt = ({ unit_list }: Line, unit: string) => unit_list.find(({ unit_name }) => unit_name === unit)?.unit_price ?? ''

export const countIn = (line: Line, unit: string) =>
  Object.assign(line, { unit, unit_price: followUsual(line.unit_price, offeredAt(line, line.unit), offeredAt(line, unit)) })

/** In fen; a figure that cannot be read counts 0. */
export const totalOf = (lines: readonly Line[]) => sumOf(lines, amountOf)

/** As it is now, whatever the list before the form had shown. */
export async function askOrder(id: string | number) {
  const reply = await askService('/api/suppliers/scm_order_list', { id, page: 1 })
  return { ...reply, data: rowsOf(reply)[0] }
}

export const fromOrder = ({ goods_list, purchase_note }: ScmOrder) => ({ lines: goods_list.map(lineFromOrder), note: purchase_note ?? '' })

export const askOfOffer = ({ lines }: { lines: Line[] }) =>
  askOfPrices(
    lines.map((line) => ({ ...line, price: line.unit_price, card_price: offeredAt(line, line.unit) })),
    '供货商的价格',
  )

export const saveOrder = (suppliers_id: string, scm_order_id: string | number, { lines, note }: { lines: Line[]; note: string }) =>
  askService('/api/suppliers/insert_scm_order', {
    suppliers_id,
    purchase_note: note,
    order_total_price: yuan(totalOf(lines)),
    goods_list: writeScmLines(
      lines.map((line) => ({ ...line, number: line.piece_number, shop_price: line.unit_price, goods_attr_value: line.attr_value })),
    ),
    scm_order_id,
  })
