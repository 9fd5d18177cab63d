import { randomBytes } from 'node:crypto'
import { rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { refuse, type SentFile } from './fields'
import { privateFolder } from './private-files'
import type { Store } from './store'

const SIGNATURES: [string, (content: Buffer) => boolean][] = [
  ['jpg', (content) => content.subarray(0, 3).equals(Buffer.from([0xff, 0xd8, 0xff]))],
  ['png', (content) => content.subarray(1, 4).toString('latin1') === 'PNG'],
  ['gif', (content) => content.subarray(0, 4).toString('latin1') === 'GIF8'],
  ['webp', (content) => content.subarray(8, 12).toString('latin1') === 'WEBP'],
]

const nameIn = (address: string) => /\/uploads\/([\da-f]{24}\.[a-z]+)$/.exec(address)?.[1]

export const MAX_FILE = 10 * 1024 * 1024

/** Uploaded pictures: told by their content, under names of our own that need no encoding and hold no list sign. */
export class Pictures {
  /** what was kept, for a service without a folder */
  readonly kept = new Map<string, Buffer>()

  constructor(readonly folder?: string) {
    if (folder) privateFolder(folder)
  }

  /** Stores a picture and returns its address. */
  keep(file: SentFile | undefined): string {
    if (!file?.content.length) return refuse('请选择图片')
    if (file.content.length > MAX_FILE) return refuse('图片不能超过10MB')
    const [ending] = SIGNATURES.find(([, fits]) => fits(file.content)) ?? refuse('只能上传图片')
    const name = `${randomBytes(12).toString('hex')}.${ending}`
    if (this.folder) writeFileSync(join(this.folder, name), file.content)
    else this.kept.set(name, file.content)
    return `/uploads/${name}`
  }

  /** Deletes what was stored under the address. */
  remove(address: string) {
    const name = nameIn(address)
    if (name && this.folder) rmSync(join(this.folder, name), { force: true })
    else if (name) this.kept.delete(name)
  }
}

/**
 * For pictures that nobody may see once their record has changed or gone. An address can be written into any record: what
 * another one still shows stays, or deleting a record of one's own would delete the pictures of others.
 */
export function removeUnnamed({ pictures, store }: { pictures: Pictures; store: Store }, addresses: string[]) {
  for (const address of addresses) if (nameIn(address) && !store.mentions(nameIn(address)!)) pictures.remove(address)
}
