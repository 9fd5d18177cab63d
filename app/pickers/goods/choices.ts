// The lists by which goods are sifted, as choices.
import { askService } from '@/app/shell/request'
import { rowsOf } from '@/contract/envelope'

export interface ListedChoice {
  value: number
  name: string
  depth?: number
}

interface Branch {
  cat_id: number
  cat_name: string
  son?: Branch[]
}

const flat = (branches: Branch[], depth = 0): ListedChoice[] =>
  branches.flatMap(({ cat_id, cat_name, son = [] }) => [{ value: cat_id, name: cat_name, depth }, ...flat(son, depth + 1)])

export const goodsCategories = async () => flat(rowsOf(await askService<Branch[]>('/api/order/get_goods_cate', { cat_name: '' })))

export const brands = async (): Promise<ListedChoice[]> =>
  rowsOf(await askService<{ brand_id: number; brand_name: string }[]>('/api/Category/brand_list')).map((row) => ({
    value: row.brand_id,
    name: row.brand_name,
  }))

/** The row that sums up all warehouses is no place to choose. */
export const warehouses = async (limit = 1000): Promise<ListedChoice[]> =>
  rowsOf(await askService<{ w_id: number; w_name: string }[]>('/api/warehouse/warehouse_list', { page: 1, limit }))
    .filter((row) => Number(row.w_id) > 0)
    .map((row) => ({ value: row.w_id, name: row.w_name }))
