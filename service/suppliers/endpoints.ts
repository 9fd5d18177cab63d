import { yuan } from '@/contract/money'
import { DIRECT_STATE, type SupplierDetail } from '@/contract/suppliers'
import { refuseUnclearCredit } from '../books/credit'
import { advanceLeft } from '../books/forms'
import { waitingFor } from '../books/payments'
import { supplier } from '../books/sides'
import { type Supplier, Suppliers } from '../books/tables/parties'
import { clock } from '../core/clock'
import { addOrEdit, done, endpoint, found, writingOnce } from '../core/endpoints'
import { given, id, noTexts, optional, refuse, required, text } from '../core/fields'
import { pagingOrAll } from '../core/paging'
import { refuseUnknown } from '../core/references'
import { anyHas } from '../core/store'
import { SupplierCategories } from './tables'

const rowOf = ({ arrears, advance = 0, loose: _, ...supplier }: Supplier) => ({
  ...supplier,
  arrears_price: yuan(arrears),
  advance_price: yuan(advance),
})

const texts = {
  area: optional(text('地区', { max: 30 })),
  address: optional(text('地址')),
  contact: optional(text('联系人', { max: 60 })),
  phone: optional(text('手机', { max: 30 })),
  tel: optional(text('固话', { max: 30 })),
  suppliers_desc: optional(text('描述')),
  fax: optional(text('传真', { max: 30 })),
  email: optional(text('邮箱', { max: 100 })),
  suppliers_code: optional(text('编码', { max: 60 })),
  facility: optional(text('授信额度', { max: 30 })),
  facility_time: optional(text('授信期限', { max: 30 })),
}

export default {
  // Everything at once for those who choose, page by page for the supplier list. No match is an answer too: status 1 lets
  // the pickers replace what they showed before.
  '/api/suppliers/get_list': endpoint(
    'anyone',
    { suppliers_name: text(), name: text(), page: pagingOrAll() },
    ({ suppliers_name, name, page }, { records }) => {
      const typed = suppliers_name || name
      const any = anyHas(typed, 'suppliers_name', 'suppliers_code', 'contact', 'phone')
      return found(
        records.find(Suppliers, { where: { any }, calledFirst: [typed, 'suppliers_name', 'suppliers_code'], ...page }).map(rowOf),
      )
    },
  ),

  '/api/supplier/get_supplier_list': endpoint('anyone', {}, (_, { records }) =>
    found(records.find(Suppliers).map(({ suppliers_id, suppliers_name }) => ({ suppliers_id, suppliers_name }))),
  ),

  '/api/suppliers/detail': endpoint(
    ['purchasing.read', 'finance.read'],
    { suppliers_id: id('供货商'), form_id: id() },
    ({ suppliers_id, form_id }, { records }) =>
      found({
        ...rowOf(records.need(Suppliers, suppliers_id)),
        unused_advance: yuan(advanceLeft(records, supplier(suppliers_id), form_id).left),
        waiting_price: yuan(waitingFor(records, supplier(suppliers_id))),
      } satisfies SupplierDetail),
  ),

  // Keys that are not sent keep their stored value.
  '/api/suppliers/add_edit': writingOnce(
    'purchasing.write',
    addOrEdit('供货商'),
    {
      suppliers_id: id('供货商'),
      suppliers_name: required(text('供货商名称', { max: 60 }), '供货商名称'),
      ...texts,
      cat_id: optional(id('分类')),
    },
    ({ suppliers_id, suppliers_name, ...sent }, { records }) => {
      const stored = records.get(Suppliers, suppliers_id)
      refuseUnclearCredit(sent, stored)
      refuseUnknown(records, SupplierCategories, '供货商分类', sent.cat_id, stored?.cat_id)
      const fields = { ...given(sent), suppliers_name }
      if (suppliers_name !== stored?.suppliers_name && records.first(Suppliers, { suppliers_name }))
        refuse(`已有名为${suppliers_name}的供货商`)
      if (suppliers_id) {
        records.change(Suppliers, records.need(Suppliers, suppliers_id).suppliers_id, fields)
        return done('修改成功', 1, { suppliers_id })
      }
      const fresh = { ...noTexts(texts), cat_id: 0, is_scm: DIRECT_STATE.none, to_supplier_id: 0, arrears: 0, add_time: clock.now() }
      return done('添加成功', 1, { suppliers_id: records.add(Suppliers, { ...fresh, ...fields }).suppliers_id })
    },
  ),
}
