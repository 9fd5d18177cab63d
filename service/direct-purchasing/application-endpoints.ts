// A company asks a supplier who is on this platform too to let it buy directly.
import { ANSWER, type ScmApplication } from '@/contract/direct-purchasing'
import { DIRECT_STATE } from '@/contract/suppliers'
import { Customers, type Supplier, Suppliers } from '../books/tables/parties'
import { Warehouses } from '../books/tables/stock'
import { clock } from '../core/clock'
import { type Call, done, endpoint, rows, writing } from '../core/endpoints'
import { id, refuse, text } from '../core/fields'
import { paging } from '../core/paging'
import { Accounts, Companies, companyOf } from '../core/session'
import { addCustomer } from '../customers/register'
import { provedPhone } from '../sign-in/identity'
import { agreeOrRefuse, answerWord } from './answer'
import { DirectApplications } from './tables'

/** The other companies of just that name, or whose owner has proved that number. Nobody can leaf through them all. */
function companiesLike({ service: { store }, records }: Call, { suppliers_name, phone }: Pick<Supplier, 'suppliers_name' | 'phone'>) {
  const owned = phone ? store.everywhere().find(Accounts, { where: { mobile_phone: phone, phone_proved: { above: '' }, role_id: 0 } }) : []
  return store
    .company(0)
    .find(Companies, { order: ['id'] })
    .filter(({ supplier_id, supplier_name }) => supplier_name === suppliers_name || owned.some(({ company }) => company === supplier_id))
    .filter(({ supplier_id }) => supplier_id !== records.company)
    .map(({ supplier_id, supplier_name }) => ({ supplier_id, supplier_name }))
}

/** A name as people see it: one that differs only in what nobody sees would pass for another company's. */
const seen = (name: string) =>
  name
    .replace(/\p{Default_Ignorable_Code_Point}/gu, '')
    .replace(/\s+/g, ' ')
    .trim()

/** What an application tells of the company: its name, its owner's number, and where its main warehouse takes goods. */
function applicant({ records }: Call) {
  const warehouse = records.first(Warehouses, { ismain: 1 })
  return {
    supplier_name: seen(companyOf(records).supplier_name),
    tel: provedPhone(records),
    address: [warehouse?.region_name, warehouse?.region_address].filter(Boolean).join(' '),
  }
}

export default {
  '/api/suppliers/search_scm': endpoint('purchasing.write', { suppliers_name: text(), phone: text() }, (known, call) =>
    rows(companiesLike(call, known)),
  ),

  '/api/suppliers/add_scm': writing(
    'purchasing.write',
    '申请直采',
    { suppliers_id: id('供货商'), to_supplier_id: id('货商') },
    ({ suppliers_id, to_supplier_id }, call) => {
      const supplier = call.records.need(Suppliers, suppliers_id)
      if (supplier.is_scm !== DIRECT_STATE.none) refuse('已经申请过直采')
      if (!companiesLike(call, supplier).some(({ supplier_id }) => supplier_id === to_supplier_id)) refuse('货商与供货商的名称、手机都不符')
      call.records.change(Suppliers, suppliers_id, { is_scm: DIRECT_STATE.asked, to_supplier_id })
      const between = { buyer: call.records.company!, seller: to_supplier_id, suppliers_id, customer_id: 0 }
      call.records.shared.add(DirectApplications, { ...between, ...applicant(call), status: ANSWER.waits, add_time: clock.now() })
      return done('申请已提交，等待货商同意')
    },
  ),

  '/api/custom/get_scm_list': endpoint('customers.read', { keyword: text(), page: paging() }, ({ keyword, page }, { records }) => {
    const where = { seller: records.company!, any: [{ supplier_name: { has: keyword } }, { tel: { has: keyword } }] }
    return rows(
      records.shared
        .find(DirectApplications, { where, ...page })
        .map(({ id, add_time, supplier_name, buyer, address, status }): ScmApplication => ({
          id,
          add_time,
          supplier_name,
          tel: provedPhone(records.of(buyer)),
          address,
          status,
        })),
    )
  }),

  // Who is admitted becomes a customer, so that the orders can be billed. It is one that the seller knows already only where
  // name and number agree; anybody else of that name gets a name of their own.
  '/api/custom/confirm_scm': writing(
    'customers.write',
    ({ status }) => `${answerWord(status)}直采申请`,
    { id: id('直采申请'), status: agreeOrRefuse },
    ({ id, status }, { records }) => {
      const application = records.shared.first(DirectApplications, { id, seller: records.company! }) ?? refuse('直采申请不存在')
      if (application.status !== ANSWER.waits) refuse('这个申请已经处理过')
      const { buyer, suppliers_id, supplier_name, address } = application
      const agreed = status === ANSWER.agreed
      const mobile_phone = provedPhone(records.of(buyer))
      const namesakes = records.find(Customers, { where: { name: supplier_name } })
      // Sellers write numbers as they like, such as 138-0013-8000.
      const known = namesakes.find((each) => mobile_phone && each.mobile_phone.replace(/\D/g, '').endsWith(mobile_phone))
      const name = namesakes.length ? `${supplier_name}（直采${id}）` : supplier_name
      const customer = agreed ? (known ?? addCustomer(records, { name, mobile_phone, address })) : undefined
      records.shared.change(DirectApplications, id, { status, customer_id: customer?.customer_id ?? 0 })
      records.of(buyer).change(Suppliers, suppliers_id, { is_scm: agreed ? DIRECT_STATE.agreed : DIRECT_STATE.refused })
      if (!customer) return done('已拒绝')
      return done(customer.name === supplier_name ? '已同意，对方已是您的客户' : `已同意，已新增客户“${customer.name}”`)
    },
  ),
}
