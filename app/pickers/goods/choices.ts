// The lists by which goods are sifted, as choices.
import { categoryChoices, type Choice, choicesFrom } from '@/app/controls/form/choices'
import { toast } from '@/app/platform/dialogs'
import { askService } from '@/app/shell/request'
import { REFUSED, rowsOf } from '@/contract/envelope'
import { MAIN_WAREHOUSE } from '@/contract/warehouses'

/** A refusal is told: it would look like a company without categories. */
export async function goodsCategories() {
  const reply = await askService('/api/order/get_goods_cate', { cat_name: '' })
  if (reply.status === REFUSED) toast(`获取分类${reply.msg}`)
  return categoryChoices(rowsOf(reply))
}

export const brands = () => choicesFrom('/api/Category/brand_list', 'brand_id', 'brand_name')

/** All of them, or those of one `kind`. The main warehouse stands first. The row that sums up all warehouses is no place to choose. */
export async function warehouses(kind?: number): Promise<Choice<number>[]> {
  const reply = await askService('/api/warehouse/warehouse_list', {
    page: 1,
    limit: 1000,
  })
  return rowsOf(reply)
    .filter(({ w_id, ismain }) => Number(w_id) > 0 && (kind === undefined || ismain === kind))
    .sort((one, other) => Number(other.ismain === MAIN_WAREHOUSE) - Number(one.ismain === MAIN_WAREHOUSE))
    .map(({ w_id, w_name }) => ({ value: w_id, name: w_name }))
}

export const suppliers = () => choicesFrom('/api/suppliers/get_list', 'suppliers_id', 'suppliers_name', { suppliers_name: '' })
