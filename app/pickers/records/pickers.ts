// The record pickers by what they choose. `RecordRow` and the filters of lists speak to them through this table.
import type { PickerFace } from '@/app/controls/filter-list/filters'

export const pickers = {
  staff: {
    load: () => import('./chooseOnlyAdmit.vue'),
    chosen: 'select_admin',
    confirm: 'adminConfirm',
    close: 'closeAdmin',
    id: 'user_id',
    name: 'user_name',
  },
  customer: {
    load: () => import('./chooseOnlyCustormer.vue'),
    chosen: 'select_customer',
    confirm: 'customerConfirm',
    close: 'closeCustomer',
    id: 'customer_id',
    name: 'name',
  },
  supplier: {
    load: () => import('./chooseOnlySupplier.vue'),
    chosen: 'select_customer',
    confirm: 'customerConfirm',
    close: 'closeCustomer',
    id: 'suppliers_id',
    name: 'suppliers_name',
  },
  agent: {
    load: () => import('./chooseOnlyAgent.vue'),
    chosen: 'select_agent',
    confirm: 'agentConfirm',
    close: 'closeAgent',
    id: 'agent_id',
    name: 'agent_name',
  },
  brand: {
    load: () => import('./chooseOnlyGetBrand.vue'),
    chosen: 'select_admin',
    confirm: 'customerConfirm',
    close: 'closeCustomer',
    id: 'brand_id',
    name: 'brand_name',
  },
  activityCategory: {
    load: () => import('./chooseOnlyActivityCate.vue'),
    chosen: 'select_admin',
    confirm: 'adminConfirm',
    close: 'closeAdmin',
    id: 'cate_id',
    name: 'cate_name',
  },
} satisfies Record<string, PickerFace>
