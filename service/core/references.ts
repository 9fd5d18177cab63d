import { agreedTo, askFirst, oneOf, refuse, type Values } from './fields'
import type { Kind, Records } from './store'

/** One id, or several as a list or comma text. */
type Ids = string | number | number[]

export const idsIn = (ids: Ids = '') => String(ids).split(',').map(Number).filter(Boolean)

/** Refuses ids that name no record of this company. What a stored record names already may have gone since, and stays. */
export function refuseUnknown<T extends object>(records: Records, kind: Kind<T>, label: string, ids?: Ids, stored?: Ids) {
  const known = idsIn(stored)
  const added = new Set(idsIn(ids).filter((id) => !known.includes(id)))
  if (added.size && records.count(kind, { id: [...added] }) < added.size) refuse(`没有找到${label}，可能已被同事删除`)
}

/** "1" once somebody has agreed that there are two of a name. */
export const SECOND_OF_NAME = { second_of_name: agreedTo(oneOf(['', '1'])) }

/** Two of a name are taken for each other, and then a debt or a stock stands in two places. So whoever adds the second one is asked. */
export const askForSecond = (label: string, name: string) =>
  askFirst(`已经有${label}“${name}”，确定再要一个同名的吗？`, { second_of_name: '1' } satisfies Values<typeof SECOND_OF_NAME>)
