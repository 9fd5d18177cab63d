// A company asks a supplier who is on this platform too to let it buy directly.
import { DIRECT_STATE } from '@/contract/suppliers'
import { type Call, done, endpoint, rows, writing } from '../core/endpoints'
import { id, refuse, text } from '../core/fields'
import { Accounts, Companies } from '../core/session'
import { type Supplier, Suppliers } from '../suppliers/tables'

/** The other companies of just that name, or whose owner has that number. Nobody can leaf through them all. */
function companiesLike({ service: { store }, records }: Call, { suppliers_name, phone }: Pick<Supplier, 'suppliers_name' | 'phone'>) {
  const owned = phone ? store.everywhere().find(Accounts, { where: { mobile_phone: phone, role_id: 0 } }) : []
  return store
    .company(0)
    .find(Companies, { order: ['id'] })
    .filter(({ supplier_id, supplier_name }) => supplier_name === suppliers_name || owned.some(({ company }) => company === supplier_id))
    .filter(({ supplier_id }) => supplier_id !== records.company)
    .map(({ supplier_id, supplier_name }) => ({ supplier_id, supplier_name }))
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
      return done('申请已提交，等待货商同意')
    },
  ),
}
