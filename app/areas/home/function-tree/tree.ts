import { readNumber } from '@/contract/money'
import { type AreaFunctions, FUNCTION_GROUPS, type FunctionNode } from '@/app/shell/function-tree'
import type { WorkbenchRecord } from '@/contract/home'
import outline from '../functions'
import { OTHER_WORDS } from './other-words'

export interface FunctionTreeNode {
  name: string
  path?: string
  counter?: FunctionNode['counter']
  /** what waits here; drawn when there is something */
  num_total: number
  /** whether the node is open */
  second_show: boolean
  second_list: FunctionTreeNode[]
}

const areas = import.meta.glob<AreaFunctions>(['../../*/functions.ts', '!../functions.ts'], { eager: true, import: 'default' })
/** The areas whose nodes lead their groups, the most used first. The others follow by name. */
const DAILY = [
  'sales-orders',
  'payments',
  'purchasing',
  'customers',
  'suppliers',
  'sales-returns',
  'purchase-returns',
  'expenses',
  'finance',
  'invoices',
  'goods',
  'warehouses',
  'field-work',
  'staff',
  'marketing',
  'promotions',
  'storefront',
]
const byUse = [...new Set([...DAILY.map((area) => areas[`../../${area}/functions.ts`]!), ...Object.values(areas)])]

const isOlder = ({ name }: FunctionTreeNode) => name.includes('旧版')

/** The nodes of all areas by group, older twins last. A page that a group names twice stands where it was named first. */
export function functionTree(lists: AreaFunctions[] = [outline, ...byUse]): FunctionTreeNode[] {
  return Object.entries(FUNCTION_GROUPS).map(([group, name]) => {
    const named = new Set<string>()
    const grown = (nodes: FunctionNode[] = []): FunctionTreeNode[] =>
      nodes.flatMap(({ name, path = '', counter, children }) => {
        const second_list = grown(children)
        const page = path.replace(/^\//, '')
        if (children ? !second_list.length : !page || named.has(page)) return []
        named.add(page)
        return { name, path: children ? undefined : path, counter, num_total: 0, second_show: false, second_list }
      })
    const second_list = lists.flatMap((list) => grown(list[group as keyof AreaFunctions]))
    second_list.sort((one, other) => Number(isOlder(one)) - Number(isOlder(other)))
    return { name, num_total: 0, second_show: false, second_list }
  })
}

/** Takes the counters from the record. Where it lacks one, no sum that needs it shows. */
export function count(nodes: FunctionTreeNode[], record: WorkbenchRecord): number {
  for (const node of nodes) {
    const below = count(node.second_list, record)
    node.num_total = node.counter ? (readNumber(record[node.counter]) ?? NaN) : below
  }
  return nodes.reduce((sum, node) => sum + node.num_total, 0)
}

export interface FoundFunction {
  node: FunctionTreeNode
  /** the names above it */
  where: string
}

/** Each function once. */
export function allFunctions(tree: FunctionTreeNode[]): FoundFunction[] {
  const leaves = (nodes: FunctionTreeNode[], where: string): FoundFunction[] =>
    nodes.flatMap((node) =>
      node.second_list.length ? leaves(node.second_list, where ? `${where} · ${node.name}` : node.name) : { node, where },
    )
  const pages = new Set<string>()
  return leaves(tree, '').filter(({ node }) => !pages.has(node.path!) && pages.add(node.path!))
}

const otherWord = new RegExp(Object.keys(OTHER_WORDS).join('|'), 'g')
/** What people want to do with a thing is done on the page that bears the thing's name. */
const DEED = /^(添加|新增|新建|增加|修改|编辑|删除|查看|查询)(?=..)/

/** The functions whose name holds the text, be it in other words or without its deed; failing that, all below a name that holds it. */
export function findFunctions(all: FoundFunction[], text: string): FoundFunction[] {
  const named = (wanted: string) => all.filter(({ node }) => node.name.includes(wanted))
  const inOtherWords = (wanted: string) => [wanted, wanted.replace(otherWord, (word) => OTHER_WORDS[word]!)]
  const found = [text, text.replace(DEED, '')]
    .flatMap(inOtherWords)
    .map(named)
    .find(({ length }) => length)
  return found ?? all.filter(({ where }) => where.includes(text))
}
