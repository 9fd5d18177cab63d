// What a document names is not deleted: the document would be left without it. An area tells what its documents name in a file
// `in-use.ts`, which exports a `Uses` by default.
import { collected } from './collected'
import { refuse } from './fields'
import type { Kind } from './kinds'
import type { Records } from './store'

/** By the name of a kind: which document names the record, as people call it. */
export type Uses = Record<string, (records: Records, id: number) => string | undefined>

export function refuseIfInUse(records: Records, { name, label }: Kind, id: number) {
  for (const uses of collected<Uses>('in-use.ts')) {
    const document = uses[name]?.(records, id)
    if (document) refuse(`${document}用到这个${label}，不能删除`)
  }
}
