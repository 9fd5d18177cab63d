import { rmSync, writeFileSync } from 'node:fs'
import { open, readdir, stat } from 'node:fs/promises'
import { join } from 'node:path'
import type { Readable } from 'node:stream'
import { clock } from './clock'
import { privateFolder } from './private-files'

/** Uploads under random names: in a folder, or in memory for a service without one. */
export class StoredFiles {
  readonly kept = new Map<string, { content: Buffer; time: number }>()

  constructor(readonly folder?: string) {
    if (folder) privateFolder(folder)
  }

  protected write(name: string, content: Buffer) {
    if (!this.folder) return this.kept.set(name, { content, time: clock.time() })
    try {
      writeFileSync(join(this.folder, name), content)
    } catch (error) {
      // On a full disk a part of the file would stay.
      this.remove(name)
      throw error
    }
  }

  /** From the disk it comes piece by piece, as it is taken. */
  protected async read(name: string): Promise<{ content: Buffer | Readable; size: number } | undefined> {
    if (!this.folder) {
      const content = this.kept.get(name)?.content
      return content && { content, size: content.length }
    }
    const file = await open(join(this.folder, name)).catch(() => undefined)
    return file && { size: (await file.stat()).size, content: file.createReadStream() }
  }

  remove(name: string) {
    if (this.folder) rmSync(join(this.folder, name), { force: true })
    else this.kept.delete(name)
  }

  /** The names of those that were stored before then. */
  async olderThan(time: number): Promise<string[]> {
    const { folder } = this
    if (!folder) return [...this.kept].flatMap(([name, file]) => (file.time < time ? [name] : []))
    const old: string[] = []
    for (const name of await readdir(folder)) {
      const file = await stat(join(folder, name)).catch(() => undefined)
      if (file && file.mtimeMs < time) old.push(name)
    }
    return old
  }
}
