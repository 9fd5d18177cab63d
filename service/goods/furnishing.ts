import type { Furnishing } from '../core/furnishing'
import { GoodsCategories } from './tables'

/** The general categories of goods. A shop's own ones are added by its staff. */
const CATEGORIES = ['粮油调味', '酒水饮料', '休闲食品', '生鲜冷冻', '日用百货', '个护清洁', '文具办公', '五金家电', '服装鞋帽', '其他商品']

export default (({ give }) => {
  const categories = CATEGORIES.map((cat_name, sort) => ({ cat_name, parent_id: 0, sort }))
  give(GoodsCategories, categories)
}) satisfies Furnishing
