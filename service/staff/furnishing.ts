import type { Furnishing } from '../core/furnishing'
import { Roles } from '../core/rights'
import { Departments } from './tables'

const DEPARTMENTS = ['销售部', '仓储部', '财务部', '采购部'].map((depart_name) => ({ depart_name }))
const ROLES = ['销售员', '仓管员', '会计', '采购员'].map((role_name) => ({ role_name }))

export default (({ give }) => {
  give(Departments, DEPARTMENTS)
  give(Roles, ROLES)
}) satisfies Furnishing
