// The usual jobs of a wholesaler, each with the rights that it takes.
import { type Right, Roles } from '../core/rights'
import type { Records } from '../core/store'

const selling: Right[] = ['sales.write', 'customers.write', 'repairs.write', 'goods.read', 'stock.read', 'contracts.read']
const keeping: Right[] = ['stock.write', 'sales.ship', 'online.write', 'delivery.write', 'repairs.write', 'purchasing.read', 'goods.read']
const promoting: Right[] = ['members.write', 'members.review', 'marketing.write', 'dealers.write']
const reviewing: Right[] = ['sales.review', 'purchasing.review', 'stock.review', 'online.review', 'repairs.review', 'contracts.review']

const JOBS = {
  销售员: ['开销售单、提交收款单、维护客户', selling],
  仓管员: ['发货、出入库、盘点', keeping],
  会计: ['审核单据、收付款、看报表', [...reviewing, 'finance.write', 'finance.review', 'customers.read', 'goods.read', 'reports.read']],
  采购员: ['开采购单、维护供货商和商品', ['purchasing.write', 'goods.write', 'stock.read', 'contracts.read']],
  销售经理: [
    '审核销售单、管理合同、会员和促销、看报表和工作记录',
    [...selling, ...promoting, 'sales.review', 'contracts.write', 'reports.read', 'office.read'],
  ],
  开单员: ['开销售单、处理线上订单', [...selling, 'online.write']],
  仓库主管: ['发货、出入库，审核仓库单据', [...keeping, 'stock.review']],
  司机: ['送货', ['delivery.deliver', 'sales.read']],
  出纳: ['收付款', ['finance.write', 'sales.read', 'purchasing.read', 'customers.read']],
  // Accounts stay with the owner: only somebody who holds a right can hand it on.
  行政: ['发通知、招聘、管合同和车辆，看工作记录和员工名册', ['office.write', 'staff.read']],
} satisfies Record<string, [describe: string, actions: Right[]]>

export type Job = keyof typeof JOBS

export const roleFor = (role_name: Job) => ({ role_name, role_describe: JOBS[role_name][0], actions: JOBS[role_name][1] as Right[] })

/** A new company gets the five commonest. A role that is older than the rights gets those of its name. */
export function furnishRoles(records: Records) {
  const roles = records.find(Roles)
  if (!roles.length) for (const job of ['销售员', '仓管员', '会计', '采购员', '行政'] as const) records.add(Roles, roleFor(job))
  for (const { role_id, role_name, actions } of roles)
    if (!actions && Object.hasOwn(JOBS, role_name)) records.change(Roles, role_id, roleFor(role_name as Job))
}
