// What can be done with an order from any list.
import { paths as paymentsPaths } from '@/app/areas/payments/paths'
import { dotted, type Fact } from '@/app/controls/card/facts'
import { askThenSend, confirm } from '@/app/platform/dialogs'
import { navigateTo } from '@/app/platform/page-stack'
import { money, toFen } from '@/contract/money'
import { paths } from '../paths'
import { carryOut, type ListedOrder } from './orders'

type Order = Pick<ListedOrder, 'id'>
type SeenOrder = Pick<ListedOrder, 'id' | 'revision' | 'paid_at_once' | 'cash_price' | 'two_pay'>

/** A receipt form that came to nothing; it can be corrected where it leads. */
export const undoneReceipt = ({ undone_form }: Pick<ListedOrder, 'undone_form'>): Fact =>
  undone_form && { text: undone_form.text, tone: 'bad', tap: () => navigateTo(paymentsPaths.receiptDetails, { id: undone_form.id }) }

export const openDetails = ({ id }: Order) => navigateTo(paths.details, { order_information_index: id })
export const openEditing = ({ id }: Order, plan = false) => navigateTo(plan ? paths.editPlan : paths.edit, { order_information_index: id })

/** Where the money goes that was collected on an order which is deleted. */
function moneyOf({ paid_at_once, cash_price, two_pay }: SeenOrder) {
  if (paid_at_once) return `已收的 ${paid_at_once}将同时退还`
  return [
    toFen(cash_price) && '已收的款不退，记为客户的余款，抵以后的订单',
    two_pay && '待审核的收款单还在，通过后记为客户的余款。钱已经退给客户的，请财务拒绝它',
  ]
    .filter(Boolean)
    .join('；')
}

export async function deleteOrder(order: SeenOrder & Pick<ListedOrder, 'customers' | 'order_amount'>, reload: () => void) {
  const whose = dotted(order.customers?.name, money(order.order_amount))
  if (await confirm([whose, moneyOf(order)].filter(Boolean).join('。'), '确定删除？'))
    await carryOut(order, '/api/order/del', { id: order.id }, reload)
}

export async function receiveOrder(order: SeenOrder & Pick<ListedOrder, 'customers'>, reload: () => void) {
  if (await confirm(`确定${order.customers?.name ?? '客户'}已经收货吗？`))
    await carryOut(order, '/api/order/confirm_order', { id: order.id }, reload)
}

/** Asks finance to let a passed order be changed, or deleted. */
export const askForChange = (order: SeenOrder, reload: () => void) =>
  askThenSend({ title: '申请修改', content: '财务同意后，可以修改或删除这张订单', input: '请输入申请原因' }, (apply_remarke) =>
    carryOut(order, '/api/order/apply_edit', { id: order.id, apply_remarke }, reload),
  )
