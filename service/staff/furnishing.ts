/*
 * Gives a new store four departments to start with, then has furnishRoles add the roles.
 */
import type { Furnishing } from '../core/furnishing'
import { furnishRoles } from './roles'
import { Departments } from './tables'

const DEPARTMENTS = ['销售部', '仓储部', '财务部', '采购部'].map((depart_name) => ({ depart_name }))

export default (({ records, give }) => {
  give(Departments, DEPARTMENTS)
  furnishRoles(records)
}) satisfies Furnishing
