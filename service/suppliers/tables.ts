import type { SupplierBankAccount, SupplierCategory } from '@/contract/suppliers'
import { kind } from '../core/store'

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
