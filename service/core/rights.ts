// What an account may do. A right is `group.action`; managers grant rights to roles, and to single persons.
import { refuse } from './fields'
import type { Account } from './session'
import { kind, type Records } from './store'

const ACTIONS = { read: '查看', write: '办理', review: '审核', ship: '发货', deliver: '送达' }

/** Each group with its name and what can be done in it besides reading. */
const CATALOGUE = {
  sales: ['销售', 'write', 'review', 'ship'],
  purchasing: ['采购', 'write', 'review'],
  stock: ['仓库', 'write', 'review'],
  finance: ['财务', 'write', 'review'],
  online: ['线上订单', 'write', 'review'],
  repairs: ['维修', 'write', 'review'],
  members: ['会员', 'write', 'review'],
  contracts: ['合同', 'write', 'review'],
  customers: ['客户', 'write'],
  goods: ['商品', 'write'],
  delivery: ['配送', 'write', 'deliver'],
  marketing: ['营销', 'write'],
  dealers: ['分销', 'write'],
  store: ['店铺', 'write'],
  hotels: ['酒店', 'write'],
  office: ['行政', 'write'],
  staff: ['员工权限', 'write'],
  reports: ['报表'],
} as const

type Action = keyof typeof ACTIONS
export type Group = keyof typeof CATALOGUE
export type Right = { [G in Group]: `${G}.${'read' | Extract<(typeof CATALOGUE)[G][number], Action>}` }[Group]

/** What an endpoint or a page asks of its caller: a right, one of several, or only to be signed in. */
export type Needed = Right | readonly Right[] | 'anyone'

export const GROUPS = Object.keys(CATALOGUE) as Group[]
export const rightsIn = (group: Group) => ['read', ...CATALOGUE[group].slice(1)].map((action) => `${group}.${action}` as Right)
export const RIGHTS = GROUPS.flatMap(rightsIn)

const groupOf = (right: Right) => right.split('.')[0] as Group
export const groupName = (group: Group): string => CATALOGUE[group][0]
export const actionName = (right: Right) => ACTIONS[right.split('.')[1] as Action]
export const rightName = (right: Right) => `${groupName(groupOf(right))}·${actionName(right)}`

/** What was ticked for a role or a person. */
export interface Grants {
  actions?: Right[]
  /** the groups that may be used from the phone; all of them until the list is first saved */
  mobile?: Group[]
}

export interface Role extends Grants {
  role_id: number
  role_name: string
  role_describe?: string
}
export const Roles = kind<Role>('roles')({ id: 'role_id', label: '角色', named: 'role_name', columns: { role_name: 'text' } })

/** An account with the records of its company; every `Call` is one. */
export interface Holder {
  account: Account
  records: Records
}

/** A company's first account has no role: it holds every right. */
export const isOwner = (account: Account) => account.role_id === 0

/** Each of a person's two lists is the role's until one of their own is saved. */
export function grantsOf({ account, records }: Holder): Required<Grants> {
  if (isOwner(account)) return { actions: RIGHTS, mobile: GROUPS }
  const role = records.get(Roles, account.role_id)
  return { actions: account.actions ?? role?.actions ?? [], mobile: account.mobile ?? role?.mobile ?? GROUPS }
}

/** The rights that the two lists leave together. Every action includes reading. */
export const usable = ({ actions = [], mobile = GROUPS }: Grants): Set<Right> =>
  new Set(actions.filter((right) => mobile.includes(groupOf(right))).flatMap((right): Right[] => [right, `${groupOf(right)}.read`]))

export function may(holder: Holder, needed: Needed): boolean {
  if (needed === 'anyone') return true
  const held = usable(grantsOf(holder))
  return [needed].flat().some((right) => held.has(right))
}

export const lackOf = (right: Right) => `没有权限：${rightName(right)}。需要时请找管理员开通`

/** Refuses the request of somebody without the right. Of several, the message names the one that a list has, else the first. */
export function demand(holder: Holder, needed: Needed) {
  if (may(holder, needed)) return
  const rights = [needed].flat() as Right[]
  const { account, records } = holder
  const tickedIn = (actions?: Right[]) => rights.find((right) => usable({ actions }).has(right))
  const lacksIn = (list: string, name: string) => refuse(`没有权限：${account.user_name}的“${list}”里没有选${name}。需要时请找管理员开通`)
  // Managers who find it ticked, here or for the role, would not think of the list that lacks it.
  const own = tickedIn(grantsOf(holder).actions)
  if (own) lacksIn('手机权限', groupName(groupOf(own)))
  const ofRole = tickedIn(records.get(Roles, account.role_id)?.actions)
  if (ofRole) lacksIn('pc权限', rightName(ofRole))
  refuse(lackOf(rights[0]!))
}

/** Stops the start where a path says nothing, or something unknown, of who may use it. */
export function checkDeclared(path: string, needed: unknown) {
  const named = [needed].flat()
  if (needed !== 'anyone' && !(named.length && named.every((right) => RIGHTS.includes(right as Right))))
    throw new Error(`${path} declares no known right: ${JSON.stringify(needed)}`)
}
