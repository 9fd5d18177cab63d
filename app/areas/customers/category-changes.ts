// What a user does to the categories themselves. Each resolves with true when the tree has changed.
import { tellOutcome } from '@/app/controls/form/after-save'
import { askName } from '@/app/controls/record/sheet-form'
import { inRed, modal, toast } from '@/app/platform/dialogs'
import { askService } from '@/app/shell/request'
import type { CategoryName, CustomerCategory } from '@/contract/customers'
import { type ReplyEnvelope, rowsOf } from '@/contract/envelope'

const told = async (request: Promise<ReplyEnvelope>) => tellOutcome(await request)

const placeholder = '请输入分类名'

/** Without a parent the category stands at the top. */
export const addCategory = (parent?: CategoryName) =>
  askName({
    title: parent ? `为(${parent.cat_name})添加子分类` : '添加客户一级分类',
    placeholder,
    missing: '请先输入分类名',
    send: (cat_name) => askService('/api/custom/add_cat', { cat_name, ...(parent && { parent_id: parent.cat_id }) }),
  })

export const renameCategory = ({ cat_id, cat_name }: CategoryName, parent?: CategoryName) =>
  askName({
    title: '修改分类名',
    placeholder,
    text: cat_name,
    async now() {
      const level = await askService('/api/custom/get_cate_customer', { parent_id: String(parent?.cat_id ?? '') })
      return rowsOf(level).find((each) => each.cat_id === cat_id)?.cat_name
    },
    missing: '请先输入新的分类名',
    send: (value) => askService('/api/custom/edit_cat', { parent_id: parent?.cat_id ?? '', field: 'cat_name', value, cat_id }),
  })

export async function removeCategory({ cat_id, total }: CustomerCategory): Promise<boolean> {
  if (Number(total) > 0) {
    toast('请先转移该分类下的客户再进行删除')
    return false
  }
  const { confirm } = await inRed(() => modal({ title: '确定删除将不可恢复!' }))
  return confirm && told(askService('/api/custom/remove_cat', { cat_id }))
}

/** Without a new parent the category moves to the top. */
export const moveCategory = ({ cat_id }: CategoryName, parent: number | '') =>
  told(askService('/api/custom/edit_cat', { field: 'parent_id', value: parent, cat_id }))
