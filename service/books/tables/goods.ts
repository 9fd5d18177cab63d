// What the books count: goods and their specifications.
import type { GoodsBase } from '@/contract/goods'
import { among, held, kind, type Records, type Sql, wordsOf } from '../../core/store'

/** A unit that holds `unit_ratio` base units; `unit_price` in fen. */
export interface Unit {
  unit_name: string
  unit_ratio: number
  unit_price: number
}

/** A catalogue item. Prices are whole fen and hold for every specification that has none of its own. */
export interface Goods extends GoodsBase {
  /** ids of shop categories */
  supplier_cat_id: number[]
  unit_list: Unit[]
  shop_price: number
  in_price: number
  market_price: number
  /** documents know it by an earlier name */
  renamed?: 1
  /** for customers of grade 1 to 9; 0 where a grade has no price of its own */
  grade_prices: number[]
}

/** Goods that were deleted for good are kept for the documents that name them. */
export const GONE = 2

export const GoodsItems = kind<Goods>('goods')({
  id: 'goods_id',
  label: '商品',
  long: ['goods_desc'],
  named: 'goods_name',
  columns: {
    goods_name: 'text',
    goods_sn: 'text',
    brand_id: 'whole',
    cat_id: 'whole',
    suppliers_id: 'whole',
    is_on_sale: 'whole',
    is_delete: 'whole',
    is_snew: 'whole',
    is_sbest: 'whole',
    is_shot: 'whole',
    is_promote: 'whole',
    promote_end_date: 'text',
    goods_nature: 'text',
    warn_number: 'whole',
    renamed: 'whole',
  },
  // The first holds whatever searches ask for, so that they need not read the records themselves.
  indexes: [
    [
      'is_delete',
      'goods_name',
      'goods_sn',
      'cat_id',
      'brand_id',
      'is_on_sale',
      'is_snew',
      'is_sbest',
      'is_shot',
      'is_promote',
      'promote_end_date',
      'goods_nature',
      'warn_number',
    ],
    ['cat_id'],
    ['brand_id'],
    ['suppliers_id'],
    ['goods_sn'],
    ['renamed', 'goods_name'],
  ],
})

/** One specification of a goods item; every item has at least one. Its id is what lines carry as `goods_attr`. */
export interface Variant {
  goods_attr_id: number
  goods_id: number
  /** such as "10kg/袋"; empty for an item without specifications */
  attr_value: string
  /** 1 once the specification has a product of its own, with the fields below */
  is_product: number
  /** barcode */
  merchant_number: string
  product_sn: string
  /** in fen; 0 takes the price of the goods */
  shop_price: number
  in_price: number
  cost_price: number
  /** prices of its own for grade 1 to 9; empty for none */
  vip_prices: { rank: string; price: number }[]
  /** undefined as long as those of the goods hold */
  unit_list?: Unit[]
  /** kept by hand, as on the goods */
  product_number: number
  is_on_sale: number
  sort: number
}
export const Variants = kind<Variant>('variants')({
  id: 'goods_attr_id',
  label: '规格',
  columns: { goods_id: 'whole', merchant_number: 'text', product_sn: 'text', attr_value: 'text' },
  indexes: [['goods_id', 'attr_value', 'product_sn'], ['merchant_number'], ['product_sn']],
})

/** For lines of documents: their goods have another name by now, which holds the word. */
export const renamedTo = (word: string) => ({
  goods_attr: among(Variants, 'goods_attr_id', { goods_id: among(GoodsItems, 'goods_id', { renamed: 1, goods_name: { has: word } }) }),
})

/** The same for the lines of a joined query: each word of the text is in one of these columns, or in the present name. */
export const goodsHeld = ({ company }: Records, lines: string, text: string, ...columns: string[]) =>
  wordsOf(text).map((word): Sql => {
    const [then, ...values] = held(word, ...columns)
    const [now, ...present] = held(word, 'goods.goods_name')
    const renamed = `SELECT goods.id FROM goods WHERE goods.company = ? AND goods.renamed = 1 AND ${now}`
    return [`(${then} OR ${lines}.goods_id IN (${renamed}))`, ...values, company!, ...present]
  })

/** Fen that one costs to buy: the price of its own product, else that of the goods. */
export const purchasePrice = (goods: Pick<Goods, 'in_price'>, variant?: Pick<Variant, 'in_price' | 'cost_price'>) =>
  variant?.in_price || variant?.cost_price || goods.in_price
