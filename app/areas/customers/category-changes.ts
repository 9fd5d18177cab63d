// What a user does to the categories themselves. Each resolves with true when the tree has changed.
import { modal, toast } from '@/app/platform/dialogs'
import { askService } from '@/app/shell/request'
import type { CategoryName, CustomerCategory } from '@/contract/customers'
import type { ReplyEnvelope } from '@/contract/envelope'

async function told(request: Promise<ReplyEnvelope>): Promise<boolean> {
  const { status, msg } = await request
  toast(msg)
  return status !== -1
}

/** Asks for a name until the service takes it or the user turns back. */
async function named(title: string, missing: string, save: (name: string) => Promise<ReplyEnvelope>, text = ''): Promise<boolean> {
  const answer = await modal({ title, input: '请输入分类名', text })
  const name = answer.text.trim().replace(/\s+/g, ' ')
  if (!answer.confirm) return false
  if (!name) {
    toast(missing)
    return false
  }
  return (await told(save(name))) || named(title, missing, save, name)
}

/** Without a parent the category stands at the top. */
export const addCategory = (parent?: CategoryName) =>
  named(parent ? `为(${parent.cat_name})添加子分类` : '添加客户一级分类', '请先输入分类名', (cat_name) =>
    askService('/api/custom/add_cat', { cat_name, ...(parent && { parent_id: parent.cat_id }) }),
  )

export const renameCategory = ({ cat_id, cat_name }: CategoryName, parent?: CategoryName) =>
  named(
    '修改分类名',
    '请先输入新的分类名',
    (value) => askService('/api/custom/edit_cat', { parent_id: parent?.cat_id ?? '', field: 'cat_name', value, cat_id }),
    cat_name,
  )

export async function removeCategory({ cat_id, total }: CustomerCategory): Promise<boolean> {
  if (Number(total) > 0) {
    toast('请先转移该分类下的客户再进行删除')
    return false
  }
  const { confirm } = await modal({ title: '确定删除将不可恢复!' })
  return confirm && told(askService('/api/custom/remove_cat', { cat_id }))
}

/** Without a new parent the category moves to the top. */
export const moveCategory = ({ cat_id }: CategoryName, parent: number | '') =>
  told(askService('/api/custom/edit_cat', { field: 'parent_id', value: parent, cat_id }))
