// Finds goods and stock among many thousands. Goods are sifted from an index that holds all they are asked for, and only
// the rows of one page are read as records.
import { GONE, GoodsItems, Variants } from '../books/tables/goods'
import { StockRows } from '../books/tables/stock'
import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import type { Slice } from '../core/paging'
import { held, type Joined, type Sql, together, wordsHeld, wordsOf } from '../core/store'
import { Brands, GoodsCategories } from './tables'

interface GoodsFilter {
  /** words of the name, of the specification or the brand, the beginning of the code, or a whole barcode */
  goods_name?: string
  /** part of the code, or a whole barcode as the scanner reads it */
  goods_sn?: string
  /** a barcode */
  merchant_number?: string
  /** part of a specification's text, and of its code */
  goods_attr?: string
  product_sn?: string
  /** takes the sub-categories too */
  cat_id?: number
  brand_id?: number
  wid?: number
  /** "1", "0" or "" for both, by name of the column */
  flags?: Record<string, string>
  goods_nature?: string
  deleted?: 'left out' | 'alone' | 'too'
}

/** The ids of a category and of all below it. */
function categoryBranch({ records }: Pick<Call, 'records'>, cat_id: number): number[] {
  const all = records.find(GoodsCategories)
  const branch = [cat_id]
  for (const parent of branch)
    branch.push(...all.filter((each) => each.parent_id === parent && !branch.includes(each.cat_id)).map((each) => each.cat_id))
  return branch
}

const isOneOf = (column: string) => `${column} IN (SELECT value FROM json_each(?))`

function goodsConditions(call: Call, filter: GoodsFilter): Joined['where'] {
  const { records } = call
  const found: Sql[] = []
  const add = (...condition: Sql) => found.push(condition)
  if (filter.deleted === 'too') add('goods.is_delete < ?', GONE)
  else add('goods.is_delete = ?', filter.deleted === 'alone' ? 1 : 0)
  const coded = (code: string) =>
    JSON.stringify(
      records.find(Variants, { where: { any: [{ merchant_number: code }, { product_sn: code }] } }).map((each) => each.goods_attr_id),
    )
  /** Most of what is typed is no code, and then the variants need not be looked at. */
  const addOrCode = (code: string, [sql, ...values]: Sql) => {
    const variants = coded(code)
    if (variants === '[]') add(`(${sql})`, ...values)
    else add(`(${sql} OR ${isOneOf('variants.id')})`, ...values, variants)
  }
  const { goods_name = '', goods_sn = '', merchant_number, goods_attr = '', product_sn = '' } = filter
  for (const word of wordsOf(goods_name)) {
    const [named, ...values] = held(word, together('goods.goods_name', 'variants.attr_value'))
    const brands = records.find(Brands, { where: { brand_name: { has: word } } }).map(({ brand_id }) => brand_id)
    const known = `${named} OR instr(lower(goods.goods_sn), lower(?)) = 1 OR ${isOneOf('goods.brand_id')}`
    addOrCode(word, [known, ...values, word, JSON.stringify(brands)])
  }
  for (const numbered of wordsHeld(goods_sn, 'goods.goods_sn')) addOrCode(goods_sn, numbered)
  // Goods without specifications have no barcode but their own code.
  if (merchant_number) addOrCode(merchant_number, ['goods.goods_sn = ?', merchant_number])
  found.push(...wordsHeld(goods_attr, 'variants.attr_value'), ...wordsHeld(product_sn, 'variants.product_sn'))
  if (filter.cat_id) add(isOneOf('goods.cat_id'), JSON.stringify(categoryBranch(call, filter.cat_id)))
  if (filter.brand_id) add('goods.brand_id = ?', filter.brand_id)
  const { is_promote, ...flags } = filter.flags ?? {}
  for (const [flag, value] of Object.entries(flags)) if (value) add(`goods.${flag} = ?`, Number(value))
  // A promotion counts until its last day is over.
  if (is_promote)
    add("(goods.is_promote AND (goods.promote_end_date = '' OR goods.promote_end_date >= ?)) = ?", clock.today(), Number(is_promote))
  if (filter.goods_nature) add('goods.goods_nature = ?', filter.goods_nature)
  return found
}

/** What is called as somebody typed, or has the code that was read, comes first. */
const calledFirst = ({ goods_name, goods_sn }: GoodsFilter, ...more: string[]): Joined['calledFirst'] => [
  goods_name || goods_sn || '',
  'goods.goods_name',
  'goods.goods_sn',
  ...more,
]

const VARIANTS_OF_GOODS = 'JOIN variants ON variants.company = goods.company AND variants.goods_id = goods.id'

const inOrder = <T>(ids: number[], records: T[], id: (record: T) => number): T[] => {
  const byId = new Map(records.map((record) => [id(record), record]))
  return ids.flatMap((each) => byId.get(each) ?? [])
}

/** A page of goods, the newest first. */
export function findGoods(call: Call, filter: GoodsFilter, page: Slice) {
  const where = goodsConditions(call, filter)
  const byVariant = where.some(([condition]) => condition.includes('variants.'))
  const found = call.records.select<{ id: number }>({
    columns: byVariant ? 'DISTINCT goods.id' : 'goods.id',
    from: byVariant ? `goods CROSS ${VARIANTS_OF_GOODS}` : 'goods',
    where,
    // The sign before the id keeps SQLite from reading all records in the order of their ids.
    order: '+goods.id DESC',
    calledFirst: calledFirst(filter),
    ...page,
  })
  const ids = found.map(({ id }) => id)
  return inOrder(ids, call.records.find(GoodsItems, { where: { goods_id: ids } }), (each) => each.goods_id)
}

/** A page of stock rows, each one specification in one warehouse, with its goods and specification: the newest goods first. */
export function findStock(call: Call, filter: GoodsFilter, page: Slice, order?: string) {
  const { records } = call
  const where = goodsConditions(call, filter)
  // Without a search the newest goods fill the page at once.
  const newest = where.length > 1 ? '+goods.id' : 'goods.id'
  if (filter.wid) where.push(['stock.wid = ?', filter.wid])
  const found = records.select<{ id: number }>({
    columns: 'stock.id',
    from: `goods CROSS ${VARIANTS_OF_GOODS} CROSS JOIN stock ON stock.company = goods.company AND stock.goods_attr = variants.id`,
    where,
    order: order ?? `${newest} DESC, variants.id, stock.wid`,
    calledFirst: calledFirst(filter, 'variants.attr_value'),
    ...page,
  })
  const ids = found.map(({ id }) => id)
  const stock = inOrder(ids, records.find(StockRows, { where: { id: ids } }), (each) => each.id)
  const goods = new Map(records.find(GoodsItems, { where: { goods_id: stock.map((row) => row.gid) } }).map((each) => [each.goods_id, each]))
  const variants = new Map(
    records.find(Variants, { where: { goods_attr_id: stock.map((row) => row.goods_attr) } }).map((each) => [each.goods_attr_id, each]),
  )
  return stock.map((row) => ({ row, goods: goods.get(row.gid)!, variant: variants.get(row.goods_attr)! }))
}

/** What lies in all warehouses, less what documents hold. */
const UNHELD = '(SELECT TOTAL(goods_number - reviewed_number) FROM stock WHERE company = goods.company AND goods_attr = variants.id)'
/** A transfer holds its goods until it is passed, but they stay in the house. */
const MOVING = `(SELECT TOTAL(json_extract(data, '$.quantity')) FROM stock_lines
  WHERE company = goods.company AND kind = 'transfer' AND status = 0 AND goods_attr = variants.id)`
const FREE = `ROUND(${UNHELD} + ${MOVING}, 6)`
const shortOnes = (call: Call, filter: GoodsFilter) => ({
  from: `goods CROSS ${VARIANTS_OF_GOODS}`,
  // Few goods get past the first question, which is the quicker one.
  where: [
    ...goodsConditions(call, filter),
    [`CASE WHEN ROUND(${UNHELD}, 6) < warn_number THEN ${FREE} < warn_number END`],
  ] satisfies Joined['where'],
})

/** How many goods have such a specification as `findShort` lists. */
export const countShort = (call: Call) =>
  call.records.select<{ count: number }>({ ...shortOnes(call, {}), columns: 'COUNT(DISTINCT goods.id) AS count', order: 'count' })[0]!.count

/** A page of specifications of which less is free than their goods' warning level, 0 where there is none: those nearest to nothing first. */
export function findShort(call: Call, filter: GoodsFilter, page: Slice) {
  const short = call.records.select<{ id: number; free: number }>({
    ...shortOnes(call, filter),
    columns: `variants.id, ${FREE} AS free`,
    order: 'free / MAX(warn_number, 1), variants.id',
    calledFirst: calledFirst(filter, 'variants.attr_value'),
    ...page,
  })
  const free = new Map(short.map((each) => [each.id, each.free]))
  return withGoods(call, [...free.keys()]).map((found) => ({ ...found, free: free.get(found.variant.goods_attr_id)! }))
}

/** A page of specifications on sale with their goods, those of the newest goods first. */
export function findOnSale(call: Call, filter: GoodsFilter, page: Slice) {
  const found = call.records.select<{ id: number }>({
    columns: 'variants.id',
    from: `goods CROSS ${VARIANTS_OF_GOODS}`,
    where: [...goodsConditions(call, { ...filter, flags: { is_on_sale: '1' } }), ["json_extract(variants.data, '$.is_on_sale') = 1"]],
    order: '+goods.id DESC, variants.id',
    calledFirst: calledFirst(filter, 'variants.attr_value'),
    ...page,
  })
  return withGoods(
    call,
    found.map(({ id }) => id),
  )
}

/** Specifications with their goods, in the order of the ids. */
export function withGoods({ records }: Pick<Call, 'records'>, goods_attr: number[]) {
  const variants = inOrder(goods_attr, records.find(Variants, { where: { goods_attr_id: goods_attr } }), (each) => each.goods_attr_id)
  const goods = new Map(
    records.find(GoodsItems, { where: { goods_id: variants.map((each) => each.goods_id) } }).map((each) => [each.goods_id, each]),
  )
  return variants.map((variant) => ({ variant, goods: goods.get(variant.goods_id)! }))
}
