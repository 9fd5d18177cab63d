import { randomBytes } from 'node:crypto'
import { writeFileSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { refuse, type SentFile } from './fields'
import { MAX_FILE } from './pictures'
import { privateFolder } from './private-files'

/**
 * Uploaded documents of any kind. Each lies under a random name, which only its address tells, and is handed out as a download
 * and never as a page. The address ends in the name that it came with, for people to read.
 */
export class Documents {
  /** what was kept, for a service without a folder */
  private readonly kept = new Map<string, Buffer>()

  constructor(private readonly folder?: string) {
    if (folder) privateFolder(folder)
  }

  /** Stores a document and returns its address. Do this last: a refusal does not take a file back. */
  keep(file: SentFile | undefined): string {
    if (!file?.content.length) return refuse('请选择文件')
    if (file.content.length > MAX_FILE) return refuse('文件不能超过10MB')
    const [, title = '', ending = ''] = /^(.*?)(\.[a-z\d]{1,8})?$/is.exec(file.name)!
    const shown = [...title.replace(/[^\p{L}\p{N}.()（）-]+/gu, '-').replace(/^[.-]+/, '')].slice(0, 30).join('') || '文件'
    const key = randomBytes(16).toString('hex')
    if (this.folder) writeFileSync(join(this.folder, key + ending), file.content)
    else this.kept.set(key + ending, file.content)
    return `/documents/${key}/${encodeURIComponent(shown)}${ending}`
  }

  /** `path` is what follows "/documents/" in an address, decoded. */
  async find(path: string): Promise<SentFile | undefined> {
    const [, key, name, ending = ''] = /^([\da-f]{32})\/([^/]+?(\.[a-z\d]{1,8})?)$/i.exec(path) ?? []
    if (!name) return
    const content = this.folder ? await readFile(join(this.folder, key + ending)).catch(() => undefined) : this.kept.get(key + ending)
    return content && { name, content }
  }
}
