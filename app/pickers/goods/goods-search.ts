// What the goods pickers have in common. Each of them is a source: where it searches, and by what.
import type { PathTo } from '@/app/shell/request'
import { plainNumber } from '@/contract/money'

export interface GoodsPickerProps {
  show: boolean
  /** the warehouse, customer and code with which every opening starts */
  warehouse_id_send?: string | number
  wid?: string | number
  customer_id?: string | number
  Num_name?: string
  /** false: these three are the form's alone, also when they are empty */
  warehouseShow?: boolean
  /** choosing another row replaces the chosen one */
  only_one_show?: boolean
  /** nothing chosen is no answer */
  must?: boolean
  /** What the form holds, where the answer takes its place: these start chosen and come back as given, and a tap takes a row back. */
  held?: FoundGoods[]
}

/** What any source may tell of a row; the picker shows what is there. */
export interface FoundGoods {
  id: unknown
  goods_name?: string
  goods_sn?: string
  goods_thumb?: string
  attr_value?: string
  unit?: string
  w_name?: string
  is_on_sale?: number
}

export type Fact = [caption: string, value: unknown]

/** What a row says of its goods beside name, specification and unit; what is empty is left out. */
export interface GoodsFacts {
  /** what people look for: it stands large */
  price: Fact
  amount: Fact
  /** what they rarely need */
  rest: Fact[]
}

/** What is there; goods that are weighed or cut may have half of a unit left. */
export const stockText = (stock: unknown) => plainNumber(stock) || '0'

export const noFilter = () => ({
  goods_name: '',
  goods_sn: '',
  goods_attr: '',
  product_sn: '',
  cate_id: '' as string | number,
  brand_id: '' as string | number,
  warehouse_id: '' as string | number,
  suppliers_id: '' as string | number,
  start_time: '',
  end_time: '',
})

export type GoodsFilter = ReturnType<typeof noFilter> & { customerid: string | number }

export interface GoodsSource<T extends FoundGoods> {
  path: PathTo<Partial<T>[]>
  /** the filters that the search takes */
  filters: readonly (keyof GoodsFilter)[]
  /** the fields of a request, without the token */
  request(filter: GoodsFilter, page: number): object
  arrived?(row: T): T
  facts(row: T): GoodsFacts
  /** whether a row counts as chosen with another one; else their ids tell */
  covers?(chosen: T, row: T): boolean
  /** what the code of a product or document is called here */
  codeCaption?: string
  /** where more goods come from, told when none were found */
  origin?: string
  /** all rows that are listed can be chosen with one tap */
  selectAll?: boolean
  /** a reset leaves the code that was typed */
  keepsCode?: boolean
}
