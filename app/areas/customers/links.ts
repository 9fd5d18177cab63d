// The pages that a customer leads to. Their addresses carry where the customer was tapped, as `page_satus` or `key2`.
import { modal } from '@/app/platform/dialogs'
import { navigateTo } from '@/app/platform/page-stack'
import type { CustomerRow } from '@/contract/customers'
import { paths } from './paths'

type Tapped = Pick<CustomerRow, 'customer_id'> & Partial<CustomerRow>

export const openVisits = ({ customer_id, name, headimg }: Tapped) => navigateTo(paths.visits, { customer_id, name, img: headimg })

export const openInformation = ({ userid, customer_id }: Tapped, page_satus = '') =>
  navigateTo(paths.information, { key: userid, key2: page_satus, key3: customer_id })

/** The same for a grade's customers, where only members of the web shop have such a page. */
export const openMember = (customer: Tapped, page_satus: string) =>
  Number(customer.userid)
    ? openInformation(customer, page_satus)
    : modal({ title: '提示', content: '这个客户尚未注册，没有详细信息', cancel: false })

export const openForm = ({ customer_id }: Tapped, page_satus = '') => navigateTo(paths.edit, { page_satus, customer_id })

export const openNewCustomer = () => navigateTo(paths.add)

export const openPayment = ({ customer_id }: Tapped, page_satus = '') => navigateTo(paths.payment, { customer_id, page_satus })

export const openCategory = ({ cat_name, cat_id }: { cat_name: string; cat_id: number }) =>
  navigateTo(paths.ofCategory, { cat_name, cat_id })
