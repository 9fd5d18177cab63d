// The lists of customers: those of a category, of a grade, and those found by name. They differ in what they ask for and
// in what a row offers.
import { askService } from '@/app/shell/request'
import type { CustomerRow } from '@/contract/customers'
import type { ReplyEnvelope } from '@/contract/envelope'
import { openForm, openInformation, openMember, openPayment, openVisits } from './links'

type Open = (customer: CustomerRow) => unknown

export interface CustomersKind {
  ask(of: string | number, page: number): Promise<ReplyEnvelope<CustomerRow[]>>
  /** a tap on the row itself */
  open: Open
  buttons: Record<string, Open>
  /** customers can be ticked and filed into other categories */
  filing: boolean
  /** what an empty list says */
  empty?: string
}

const inList = (type: string) => (type_id: string | number, page: number) =>
  askService('/api/custom/get_customer_list', { type, type_id, page: String(page) })

const foundButtons = {
  业务状态: openVisits,
  付款: (customer) => openPayment(customer),
  编辑: (customer) => openForm(customer),
} satisfies Record<string, Open>

const ofCategory: Open = (customer) => openInformation(customer, 'classification_page')
const ofGrade: Open = (customer) => openMember(customer, 'level_page')
const found: Open = (customer) => openInformation(customer, 'search_page')

export const KINDS = {
  category: {
    ask: inList('1'),
    open: ofCategory,
    buttons: { 业务状态: openVisits, 编辑: (customer) => openForm(customer, 'classification_page') },
    filing: true,
  },
  grade: {
    ask: inList('2'),
    open: ofGrade,
    buttons: { 业务状态: openVisits, 编辑: (customer) => openForm(customer, 'level_page') },
    filing: false,
  },
  search: {
    ask: (name, page) => askService('/api/custom/search_customer_name', { name, page }),
    open: found,
    buttons: foundButtons,
    filing: true,
    empty: '没有找到客户，换个词试试，或点“新增客户”',
  },
  /** a category on a page of its own */
  child: { ask: inList('1'), open: found, buttons: foundButtons, filing: true },
} satisfies Record<string, CustomersKind>
