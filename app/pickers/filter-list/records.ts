// People and firms that a list can be filtered by; see app/controls/filter-list.
import type { RecordFilter, RecordPicker } from '@/app/controls/filter-list/filters'

interface Settings extends Partial<Pick<RecordFilter, 'field' | 'caption' | 'required'>> {
  /** shows what is still owed behind the name, under this word */
  balance?: string
}

const filter = (
  usual: Pick<RecordFilter, 'field' | 'caption'>,
  picker: RecordPicker,
  { balance, ...settings }: Settings = {},
): RecordFilter => ({
  kind: 'record',
  ...usual,
  ...settings,
  picker: balance ? { ...picker, name: (row) => `${picker.name(row)}(${balance}${row.arrears_price})` } : picker,
})

export const byStaff = (settings?: Settings) =>
  filter(
    { field: 'user_id', caption: '开单员' },
    {
      load: () => import('@/app/pickers/records/chooseOnlyAdmit.vue'),
      chosen: 'select_admin',
      confirm: 'adminConfirm',
      close: 'closeAdmin',
      id: 'user_id',
      name: (row) => row.user_name,
    },
    settings,
  )

export const byCustomer = (settings?: Settings) =>
  filter(
    { field: 'customer_id', caption: '客户' },
    {
      load: () => import('@/app/pickers/records/chooseOnlyCustormer.vue'),
      chosen: 'select_customer',
      confirm: 'customerConfirm',
      close: 'closeCustomer',
      id: 'customer_id',
      name: (row) => row.name,
    },
    settings,
  )

export const bySupplier = (settings?: Settings) =>
  filter(
    { field: 'suppliers_id', caption: '供货商' },
    {
      load: () => import('@/app/pickers/records/chooseOnlySupplier.vue'),
      chosen: 'select_customer',
      confirm: 'customerConfirm',
      close: 'closeCustomer',
      id: 'suppliers_id',
      name: (row) => row.suppliers_name,
    },
    settings,
  )
