// What can be done with an order from any list.
import { askThenSend, confirm } from '@/app/platform/dialogs'
import { navigateTo } from '@/app/platform/page-stack'
import { paths } from '../paths'
import { carryOut, type ListedOrder } from './orders'

type Order = Pick<ListedOrder, 'id'>

export const openDetails = ({ id }: Order) => navigateTo(paths.details, { order_information_index: id })
export const openEditing = ({ id }: Order, plan = false) => navigateTo(plan ? paths.editPlan : paths.edit, { order_information_index: id })

export async function deleteOrder({ id }: Order, reload: () => void) {
  if (await confirm('确定删除？')) await carryOut('/api/order/del', { id }, reload)
}

/** Asks finance to let a passed order be changed. */
export const askForChange = ({ id }: Order, reload: () => void) =>
  askThenSend({ title: '申请修改', input: '请输入申请原因' }, (apply_remarke) =>
    carryOut('/api/order/apply_edit', { id, apply_remarke }, reload),
  )
