// Finds goods and stock among many thousands. Goods are sifted from an index that holds all they are asked for, and only
// the rows of one page are read as records.
import { addNumbers } from '@/contract/money'
import { GONE, GoodsItems, Variants } from '../books/tables/goods'
import { StockRows } from '../books/tables/stock'
import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import type { Slice } from '../core/paging'
import { holds } from '../core/store'
import { GoodsCategories } from './tables'

interface GoodsFilter {
  /** part of the name, the beginning of the code, or a whole barcode */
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

class Conditions {
  readonly parts: string[] = []
  readonly values: (string | number)[] = []

  add(sql: string, ...values: (string | number)[]) {
    this.parts.push(sql)
    this.values.push(...values)
  }

  toString() {
    return this.parts.join(' AND ')
  }
}

const isOneOf = (column: string) => `${column} IN (SELECT value FROM json_each(?))`

function goodsConditions(call: Call, filter: GoodsFilter): Conditions {
  const { records } = call
  const found = new Conditions()
  found.add('goods.company = ?', records.company!)
  if (filter.deleted === 'too') found.add('goods.is_delete < ?', GONE)
  else found.add('goods.is_delete = ?', filter.deleted === 'alone' ? 1 : 0)
  const coded = (code: string) =>
    JSON.stringify(
      records.find(Variants, { where: { any: [{ merchant_number: code }, { product_sn: code }] } }).map((each) => each.goods_attr_id),
    )
  /** Most of what is typed is no code, and then the variants need not be looked at. */
  const addOrCode = (sql: string, code: string, ...values: string[]) => {
    const variants = coded(code)
    if (variants === '[]') found.add(`(${sql})`, ...values)
    else found.add(`(${sql} OR ${isOneOf('variants.id')})`, ...values, variants)
  }
  const { goods_name, goods_sn, merchant_number, goods_attr, product_sn } = filter
  if (goods_name) {
    const named = `${holds('goods.goods_name')} OR instr(lower(goods.goods_sn), lower(?)) = 1`
    addOrCode(named, goods_name, goods_name, goods_name)
  }
  if (goods_sn) addOrCode(holds('goods.goods_sn'), goods_sn, goods_sn)
  // Goods without specifications have no barcode but their own code.
  if (merchant_number) addOrCode('goods.goods_sn = ?', merchant_number, merchant_number)
  if (goods_attr) found.add(holds('variants.attr_value'), goods_attr)
  if (product_sn) found.add(holds('variants.product_sn'), product_sn)
  if (filter.cat_id) found.add(isOneOf('goods.cat_id'), JSON.stringify(categoryBranch(call, filter.cat_id)))
  if (filter.brand_id) found.add('goods.brand_id = ?', filter.brand_id)
  const { is_promote, ...flags } = filter.flags ?? {}
  for (const [flag, value] of Object.entries(flags)) if (value) found.add(`goods.${flag} = ?`, Number(value))
  // A promotion counts until its last day is over.
  if (is_promote)
    found.add("(goods.is_promote AND (goods.promote_end_date = '' OR goods.promote_end_date >= ?)) = ?", clock.today(), Number(is_promote))
  if (filter.goods_nature) found.add('goods.goods_nature = ?', filter.goods_nature)
  return found
}

const VARIANTS_OF_GOODS = 'JOIN variants ON variants.company = goods.company AND variants.goods_id = goods.id'

/** The records with these ids, in their order. */
const inOrder = <T>(ids: number[], records: T[], id: (record: T) => number): T[] => {
  const byId = new Map(records.map((record) => [id(record), record]))
  return ids.flatMap((each) => byId.get(each) ?? [])
}

/** A page of goods, the newest first. */
export function findGoods(call: Call, filter: GoodsFilter, { limit, offset }: Slice) {
  const conditions = goodsConditions(call, filter)
  const byVariant = conditions.toString().includes('variants.')
  // The sign before the id keeps SQLite from reading all records in the order of their ids.
  const ids = call.service.store
    .statement(
      `SELECT ${byVariant ? 'DISTINCT' : ''} goods.id FROM goods ${byVariant ? VARIANTS_OF_GOODS : ''} WHERE ${conditions} ORDER BY +goods.id DESC LIMIT ? OFFSET ?`,
    )
    .pluck()
    .all(...conditions.values, limit, offset) as number[]
  return inOrder(ids, call.records.find(GoodsItems, { where: { goods_id: ids } }), (each) => each.goods_id)
}

/** A page of stock rows, each one specification in one warehouse, with its goods and specification. */
export function findStock(call: Call, filter: GoodsFilter, { limit, offset }: Slice) {
  const { records } = call
  const conditions = goodsConditions(call, filter)
  // Without a search the newest goods fill the page at once.
  const order = conditions.parts.length > 2 ? '+goods.id' : 'goods.id'
  if (filter.wid) conditions.add('stock.wid = ?', filter.wid)
  const ids = call.service.store
    .statement(
      `SELECT stock.id FROM goods CROSS ${VARIANTS_OF_GOODS} CROSS JOIN stock ON stock.company = goods.company AND stock.goods_attr = variants.id
       WHERE ${conditions} ORDER BY ${order} DESC, variants.id, stock.wid LIMIT ? OFFSET ?`,
    )
    .pluck()
    .all(...conditions.values, limit, offset) as number[]
  const stock = inOrder(ids, records.find(StockRows, { where: { id: ids } }), (each) => each.id)
  const goods = new Map(records.find(GoodsItems, { where: { goods_id: stock.map((row) => row.gid) } }).map((each) => [each.goods_id, each]))
  const variants = new Map(
    records.find(Variants, { where: { goods_attr_id: stock.map((row) => row.goods_attr) } }).map((each) => [each.goods_attr_id, each]),
  )
  return stock.map((row) => ({ row, goods: goods.get(row.gid)!, variant: variants.get(row.goods_attr)! }))
}

const shortOnes = (conditions: object) => `(
  SELECT variants.id, goods.id AS goods_id, warn_number,
    (SELECT TOTAL(goods_number) FROM stock WHERE company = goods.company AND goods_attr = variants.id) AS held
  FROM goods CROSS ${VARIANTS_OF_GOODS} WHERE ${conditions} AND warn_number > 0
) WHERE held < warn_number`

/** How many goods have such a specification as `findShort` lists. */
export function countShort(call: Call) {
  const conditions = goodsConditions(call, {})
  const counting = call.service.store.statement(`SELECT COUNT(DISTINCT goods_id) AS count FROM ${shortOnes(conditions)}`)
  return (counting.all(...conditions.values) as { count: number }[])[0]!.count
}

/** A page of specifications of which less is left than their goods' warning level, those nearest to nothing first. */
export function findShort(call: Call, filter: GoodsFilter, { limit, offset }: Slice) {
  const conditions = goodsConditions(call, filter)
  const short = call.service.store
    .statement(`SELECT id, held FROM ${shortOnes(conditions)} ORDER BY held / warn_number, id LIMIT ? OFFSET ?`)
    .all(...conditions.values, limit, offset) as { id: number; held: number }[]
  return withGoods(
    call,
    short.map(({ id }) => id),
  ).map((found, at) => ({ ...found, held: addNumbers(short[at]!.held) }))
}

/** A page of specifications on sale with their goods, those of the newest goods first. */
export function findOnSale(call: Call, filter: GoodsFilter, { limit, offset }: Slice) {
  const conditions = goodsConditions(call, { ...filter, flags: { is_on_sale: '1' } })
  conditions.add("json_extract(variants.data, '$.is_on_sale') = 1")
  const ids = call.service.store
    .statement(
      `SELECT variants.id FROM goods CROSS ${VARIANTS_OF_GOODS} WHERE ${conditions} ORDER BY +goods.id DESC, variants.id LIMIT ? OFFSET ?`,
    )
    .pluck()
    .all(...conditions.values, limit, offset) as number[]
  return withGoods(call, ids)
}

/** Specifications with their goods, in the order of the ids. */
export function withGoods({ records }: Pick<Call, 'records'>, goods_attr: number[]) {
  const variants = inOrder(goods_attr, records.find(Variants, { where: { goods_attr_id: goods_attr } }), (each) => each.goods_attr_id)
  const goods = new Map(
    records.find(GoodsItems, { where: { goods_id: variants.map((each) => each.goods_id) } }).map((each) => [each.goods_id, each]),
  )
  return variants.map((variant) => ({ variant, goods: goods.get(variant.goods_id)! }))
}
