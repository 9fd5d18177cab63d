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

const rows = async <T>(path: string, fields?: object) => rowsOf(await askService<T[]>(path, fields))

export const goodsCategories = async () => flat(await rows<Branch>('/api/order/get_goods_cate', { cat_name: '' }))

export const brands = async (): Promise<ListedChoice[]> =>
  (await rows<{ brand_id: number; brand_name: string }>('/api/Category/brand_list')).map(({ brand_id, brand_name }) => ({
    value: brand_id,
    name: brand_name,
  }))

/** The row that sums up all warehouses is no place to choose. */
export const warehouses = async (): Promise<ListedChoice[]> =>
  (await rows<{ w_id: number; w_name: string }>('/api/warehouse/warehouse_list', { page: 1, limit: 1000 }))
    .filter(({ w_id }) => Number(w_id) > 0)
    .map(({ w_id, w_name }) => ({ value: w_id, name: w_name }))

export const suppliers = async (): Promise<ListedChoice[]> =>
  (await rows<{ suppliers_id: number; suppliers_name: string }>('/api/suppliers/get_list', { suppliers_name: '' })).map((row) => ({
    value: row.suppliers_id,
    name: row.suppliers_name,
  }))
