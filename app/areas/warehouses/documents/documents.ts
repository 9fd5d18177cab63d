// What the lists and forms of the warehouse's documents share.
import { byDates, type DatesFilter } from '@/app/controls/filter-list/filters'
import { choicesFrom } from '@/app/controls/form/choices'
import { amountOf, type GoodsLine } from '@/app/pickers/goods-lines/goods-lines'
import { REFUSED, type ReplyEnvelope } from '@/contract/envelope'
import type { UnitRow } from '@/contract/goods'
import { sumOf } from '@/contract/money'
import { yearAgoText } from '@/contract/time'
import type { StockDocumentRow } from '@/contract/warehouses'

/** A search covers the last year until other days are chosen. */
export const byLastYear = (): DatesFilter => ({
  ...byDates(),
  disorder: ['开始时间不能大于结束时间', '结束时间不能小于开始时间'],
  usual: [yearAgoText(), ''],
})

export const colleagues = () => choicesFrom('/api/admin/admin_list', 'user_id', 'user_name', { page: '0', is_enabled: 1 })

/** What an action on a whole document sends. */
export const idsOf = ({ goods_list }: StockDocumentRow) => goods_list.map(({ id }) => id).join()

/** The different names among a document's lines, for its headline. */
export const namesIn = (names: string[]) => [...new Set(names)].join('、')

/** For the endpoints whose only word for "done" is status 0. */
export const doneAtZero = (reply: ReplyEnvelope): ReplyEnvelope => (reply.status === 0 ? reply : { ...reply, status: REFUSED })

/** Base units in one of the unit that a line is counted in. */
export const ratioOf = ({ unit, unit_list }: { unit: string; unit_list: UnitRow[] }) =>
  Number(unit_list.find(({ unit_name }) => unit_name === unit)?.unit_ratio) || 1

/** No more can leave than lies there. */
export const inStock = (line: GoodsLine) => Number(line.goods_number)

export const totalOf = (lines: GoodsLine[]) => sumOf(lines, amountOf)

/** A line of goods that leave their stock row, under the names of the request. */
export const leaving = <L extends GoodsLine>(line: L) => ({
  ...line,
  stock_id: line.id,
  quantity: line.piece_number,
  price: line.unit_price,
})
