import { askService } from '@/app/shell/request'
import { REFUSED, rowsOf } from '@/contract/envelope'

export interface Region {
  region_id: string | number
  region_name: string
}

/** The provinces stand under this one. */
const COUNTRY = 1

// Regions never change, so each list is asked for once.
const lists = new Map<string, Region[]>()

/** The provinces, or what lies in a province or city. */
export async function regionsIn(region_id: string | number = COUNTRY): Promise<Region[]> {
  const known = lists.get(String(region_id))
  if (known) return known
  const reply = await askService('/users/Share/get_regions', { region_id })
  if (reply.status === REFUSED) throw new Error(reply.msg)
  lists.set(String(region_id), rowsOf(reply))
  return rowsOf(reply)
}

/** The regions of stored ids whose lists were asked for before: a row that is drawn anew names them at once. */
export function regionsKnown(ids: readonly (string | number)[]): Region[] {
  const found: Region[] = []
  for (const id of ids) {
    const region = lists.get(String(found.at(-1)?.region_id ?? COUNTRY))?.find(({ region_id }) => String(region_id) === String(id))
    if (!region) break
    found.push(region)
  }
  return found
}

/** The regions of stored ids, as far as they exist. */
export async function regionsNamed(ids: readonly (string | number)[]): Promise<Region[]> {
  for (const [at, id] of ids.entries()) {
    if (!id || regionsKnown(ids).length < at) break
    await regionsIn(ids[at - 1])
  }
  return regionsKnown(ids)
}

/** "广东省深圳市南山区"; a city that is a province of its own is named once. */
export const areaText = (regions: Region[]) =>
  regions
    .map(({ region_name }) => region_name)
    .filter((name, at, names) => at !== 1 || name !== names[0])
    .join('')

/** Tells the row on which a column starts; without one it is the first. `above` are the regions chosen before it. */
export type Start = (rows: Region[], above: Region[]) => Region | undefined

export const atIds =
  (ids: readonly (string | number)[]): Start =>
  (rows, above) =>
    rows.find(({ region_id }) => String(region_id) === String(ids[above.length]))

export const atPositions =
  (positions: readonly number[]): Start =>
  (rows, above) =>
    rows[positions[above.length] ?? 0]

export const atText =
  (text: string): Start =>
  (rows, above) =>
    rows.find((row) => text.startsWith(areaText([...above, row])))
