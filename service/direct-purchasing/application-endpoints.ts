// A company asks a supplier who is on this platform too to let it buy directly.
import { ANSWER, type ScmApplication } from '@/contract/direct-purchasing'
import { DIRECT_STATE } from '@/contract/suppliers'
import { type Customer, Customers, type Supplier, Suppliers } from '../books/tables/parties'
import { Warehouses } from '../books/tables/stock'
import { clock } from '../core/clock'
import { type Call, done, endpoint, rows, writing } from '../core/endpoints'
import { id, refuse, text, visible } from '../core/fields'
import { pageOf, paging } from '../core/paging'
import { Accounts, Companies, companyOf } from '../core/session'
import { areHeld, type Records } from '../core/store'
import { addCustomer } from '../customers/register'
import { publicPhone } from '../storefront/public-phone'
import { agreeOrRefuse, answerWord } from './answer'
import { type DirectApplication, DirectApplications } from './tables'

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

/** Where the company's main warehouse takes goods. */
function addressOf({ records }: Call) {
  const warehouse = records.first(Warehouses, { ismain: 1 })
  return [warehouse?.region_name, warehouse?.region_address].filter(Boolean).join(' ')
}

/** As whom the applicant buys, once it was admitted. */
const admittedAs = (records: Records, { customer_id }: DirectApplication) => (customer_id ? records.get(Customers, customer_id) : undefined)

/** One of these customers may be the applicant. A name proves nothing: only the seller can say so. */
const namesakesOf = (records: Records, { supplier_name: name }: DirectApplication) => records.find(Customers, { where: { name } })

/** The customer that the seller says it is, else a new one. */
function admit(records: Records, application: DirectApplication, chosen: number): Customer {
  const { id, buyer, supplier_name, address } = application
  const namesakes = namesakesOf(records, application)
  if (chosen) return namesakes.find(({ customer_id }) => customer_id === chosen) ?? refuse('没有找到同名客户，请刷新后再同意')
  const name = namesakes.length ? `${supplier_name}（直采${id}）` : supplier_name
  return addCustomer(records, { name, mobile_phone: publicPhone(records.of(buyer)), address })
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
      if (!companiesLike(call, supplier).some(({ supplier_id }) => supplier_id === to_supplier_id))
        refuse('所选公司的名称和手机号都与这个供货商不符')
      // Under other names of the same company, one could fill its list.
      const waits = { buyer: call.records.company!, seller: to_supplier_id, status: ANSWER.waits }
      if (call.records.shared.first(DirectApplications, waits)) refuse('已经向这家公司申请过直采，请等对方答复')
      call.records.change(Suppliers, suppliers_id, { is_scm: DIRECT_STATE.asked, to_supplier_id })
      const between = { buyer: call.records.company!, seller: to_supplier_id, suppliers_id, customer_id: 0 }
      call.records.shared.add(DirectApplications, {
        ...between,
        supplier_name: visible(companyOf(call.records).supplier_name),
        address: addressOf(call),
        status: ANSWER.waits,
        add_time: clock.now(),
      })
      return done('申请已提交，等待供货商同意')
    },
  ),

  '/api/custom/get_scm_list': endpoint('customers.read', { keyword: text(), page: paging() }, ({ keyword, page }, { records }) => {
    const shown = records.shared.find(DirectApplications, { where: { seller: records.company! } }).map((application): ScmApplication => {
      const { id, add_time, buyer, address, status } = application
      const admitted = admittedAs(records, application)
      const namesakes = admitted ? [] : namesakesOf(records, application)
      return {
        id,
        add_time,
        supplier_name: admitted?.name ?? application.supplier_name,
        tel: publicPhone(records.of(buyer)),
        address,
        status,
        namesakes: namesakes.map(({ customer_id, name, mobile_phone }) => ({ customer_id, name, mobile_phone })),
      }
    })
    return rows(
      pageOf(
        shown.filter(({ supplier_name, tel }) => areHeld(keyword, supplier_name, tel)),
        page,
      ),
    )
  }),

  // Who is admitted becomes a customer, so that the orders can be billed. The seller may think better of either answer.
  '/api/custom/confirm_scm': writing(
    'customers.write',
    ({ status }) => `${answerWord(status)}直采申请`,
    { id: id('直采申请'), status: agreeOrRefuse, customer_id: id('客户') },
    ({ id, status, customer_id: chosen }, { records }) => {
      const application = records.shared.first(DirectApplications, { id, seller: records.company! }) ?? refuse('没有找到直采申请')
      if (application.status === status) refuse(`已经${answerWord(status)}过这个申请`)
      const { buyer, suppliers_id } = application
      const agreed = status === ANSWER.agreed
      const tellBuyer = { is_scm: agreed ? DIRECT_STATE.agreed : DIRECT_STATE.refused }
      records.of(buyer).change(Suppliers, suppliers_id, tellBuyer)
      records.shared.change(DirectApplications, id, { status })
      if (!agreed) return done('已拒绝')
      const admitted = admittedAs(records, application)
      const { customer_id, name } = admitted ?? admit(records, application, chosen)
      records.shared.change(DirectApplications, id, { customer_id })
      return done(admitted || chosen ? `已同意，往来记在客户“${name}”名下` : `已同意，已新增客户“${name}”`)
    },
  ),
}
