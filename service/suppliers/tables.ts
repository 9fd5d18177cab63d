import type { SupplierBankAccount, SupplierBase, SupplierCategory } from '@/contract/suppliers'
import { kind } from '../core/store'
import type { Debts } from '../finance/tables'

export interface Supplier extends SupplierBase, Debts {}
export const Suppliers = kind<Supplier>('suppliers')({
  id: 'suppliers_id',
  label: '供货商',
  named: 'suppliers_name',
  columns: { suppliers_name: 'text', arrears: 'whole', loose: 'whole', cat_id: 'whole' },
  indexes: [['suppliers_name'], ['arrears'], ['cat_id']],
})

export const SupplierCategories = kind<Omit<SupplierCategory, 'number'>>('supplier_categories')({
  id: 'cat_id',
  label: '供货商分类',
  named: 'cat_name',
  columns: { cat_name: 'text', sort: 'whole' },
})

export const SupplierAccounts = kind<SupplierBankAccount>('supplier_accounts')({
  id: 'bankaccount_id',
  label: '银行账号',
  columns: { suppliers_id: 'whole' },
  indexes: [['suppliers_id']],
})
