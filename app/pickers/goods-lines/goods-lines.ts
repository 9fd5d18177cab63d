// A goods line while its document is written. An area extends it with what its own lines hold, and writes its own wire format.
import type { Check } from '@/app/controls/form/checks'
import type { Together } from '@/app/controls/record/merge'
import type { StockRow, UnitRow } from '@/contract/goods'
import { addNumbers, lineAmount, readNumber, toFen, yuan } from '@/contract/money'

export interface GoodsLine {
  /** the stock row of goods chosen here; whatever names a line that came with the document */
  id: number | string
  goods_id: number | string
  goods_name: string
  goods_sn?: string
  goods_thumb: string
  /** specification, and its text */
  goods_attr: number | string
  attr_value: string
  unit: string
  wid: number | string
  w_name?: string
  /** whose units the line can be counted in; without one, those of the goods */
  product_id?: number | string
  /** on hand; unknown for goods that came with the document */
  goods_number?: number | string
  /** promised to others, and how many of those a stored line holds itself */
  reviewed_number?: number
  own_number?: number
  /** the batch that these are of */
  own_lot?: string
  /** what the customer paid last, on a form that tells it */
  last_price?: string
  /** the three figures, as typed */
  piece_number: string
  unit_price: string
  /** discount in percent, 100 for none */
  rate: string
  /** the one that the line came with: that of its sale, or of a stored document */
  came_rate?: string
  /** the quantity was counted: 0 is a finding too */
  counted?: boolean
}

const UNIT = ['unit', 'unit_ratio', 'product_ratio']
/** For a form's `together`: quantity and prices are those of a unit, whatever its document calls them, and a gift has its own price. */
export const LINE_VALUES: Together = [
  ['piece_number', ...UNIT],
  ['unit_price', ...UNIT],
  ['cost_price', ...UNIT],
  ['unit_price', 'isgift', 'give', 'sold_at'],
]

/** The figures that a form asks for, each under its caption. Without a price a line has no amount. */
export type Figures = Partial<Record<'unit_price' | 'rate' | 'piece_number', string>>
export const SALES_FIGURES = { unit_price: '售价', rate: '折扣', piece_number: '数量' } satisfies Figures

/** Which price of a stock row a new line starts with. */
export type StockPrice = 'shop_price' | 'in_price' | 'last_price' | 'last_sale_price'

/** Where there is none, another of its side stands in. */
const INSTEAD: Record<StockPrice, StockPrice> = {
  shop_price: 'last_sale_price',
  last_sale_price: 'shop_price',
  in_price: 'last_price',
  last_price: 'in_price',
}

/** The first that is a price. Where nobody has set one, the field is empty: only what was typed costs nothing. */
export const firstPrice = (...prices: (string | undefined)[]) => prices.find((price) => readNumber(price)) ?? ''

export const lineFromStock = (row: StockRow, price: StockPrice = 'shop_price'): GoodsLine => ({
  id: row.id,
  goods_id: row.gid,
  goods_name: row.goods_name,
  goods_sn: row.goods_sn,
  goods_thumb: row.goods_thumb,
  goods_attr: row.goods_attr,
  attr_value: row.attr_value,
  unit: row.unit,
  wid: row.wid,
  w_name: row.w_name,
  product_id: row.product_id,
  goods_number: row.goods_number,
  reviewed_number: row.reviewed_number,
  piece_number: '1',
  unit_price: firstPrice(row[price], row[INSTEAD[price]]),
  rate: '100',
})

/** What one of a unit costs, as the base unit costs so much. */
export const priceOfUnit = (price: string, unit_ratio: string | number) => yuan(lineAmount(unit_ratio, price))

/** The price of a line after its unit or its customer has changed: one that was typed stays, the usual one becomes the new usual one. */
export const followUsual = (price: string, usualBefore: string, usualNow: string) =>
  toFen(price) === toFen(usualBefore) && toFen(usualNow) ? usualNow : price

/** In fen. */
export const amountOf = (line: GoodsLine) => lineAmount(line.piece_number, line.unit_price, line.rate)

/** The units that a line carries with it, for a `ChoiceRow`. */
export const unitChoices = ({ unit_list }: { unit_list: UnitRow[] }) =>
  unit_list.map(({ unit_name }) => ({ value: unit_name, name: unit_name }))

/**
 * How many are promised to others than this document, and how many a line may take before somebody goes without: the other lines draw
 * on the same shelf. `stored` are the lines as the document came.
 */
export function shelvesOf(lines: readonly GoodsLine[], stored: readonly GoodsLine[]) {
  const sum = (of: readonly GoodsLine[], { wid, goods_attr }: GoodsLine, figure: 'piece_number' | 'own_number') =>
    addNumbers(
      ...of
        .filter((each) => Number(each.wid) === Number(wid) && Number(each.goods_attr) === Number(goods_attr))
        .map((each) => readNumber(each[figure]) ?? 0),
    )
  return (line: GoodsLine) => {
    const promised = Math.max(0, addNumbers(line.reviewed_number ?? 0, -sum(stored, line, 'own_number')))
    const others = addNumbers(sum(lines, line, 'piece_number'), -(readNumber(line.piece_number) ?? 0))
    return { promised, free: line.goods_number === undefined ? Infinity : addNumbers(line.goods_number, -promised, -others) }
  }
}

/** Each line has a warehouse of its own, whichever its document names by now. */
export const liesElsewhere = (line: GoodsLine, wid: string | number) => !!wid && Number(line.wid) !== Number(wid)

export const piecesOf = (lines: readonly GoodsLine[]) => addNumbers(...lines.map((line) => line.piece_number))

/** Nobody sells at less than a tenth: 9.5 is what people call 95 %, and 0 no discount at all. What a line came with may stay. */
export const isSpokenRate = ({ rate, came_rate }: Pick<GoodsLine, 'rate' | 'came_rate'>) =>
  Number(rate) >= 0 && Number(rate) < 10 && rate !== came_rate
export const SPOKEN_RATE = '低于10%：不打折填100，九五折填95，更便宜的改价格'

/** The figures of a line that no document can be saved with: unreadable, below 0, a quantity of 0 or of more than `most`. */
export const wrongFigures = (line: GoodsLine, figures: Figures, most = Infinity) =>
  (Object.keys(figures) as (keyof Figures)[]).filter((figure) => {
    const number = readNumber(line[figure]) ?? -1
    if (figure === 'rate' && isSpokenRate(line)) return true
    return figure === 'piece_number' && !line.counted ? number <= 0 || number > most : number < 0
  })

/** The caption under which a form's checks find a wrong figure. */
export const WRONG_FIGURE = '商品行'

/** For a form's `checks`: names the first wrong figure, which the editor marks and the form brings into sight. */
export function linesCheck<L extends GoodsLine>(
  lines: readonly L[],
  figures: Figures = SALES_FIGURES,
  most?: (line: L) => number | undefined,
): Check {
  const [fault] = lines.flatMap((line, at) =>
    wrongFigures(line, figures, most?.(line)).map((figure) => {
      const name = `第${at + 1}行“${line.goods_name}”的${figures[figure]}`
      if (line[figure] === '') return `请填写${name}`
      return `${name}${figure === 'rate' && isSpokenRate(line) ? SPOKEN_RATE : '不正确'}`
    }),
  )
  return [WRONG_FIGURE, !fault, fault ?? '']
}
