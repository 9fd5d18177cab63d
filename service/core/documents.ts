import { randomBytes } from 'node:crypto'
import { refuse, type SentFile } from './fields'
import { MAX_FILE } from './pictures'
import { StoredFiles } from './stored-files'

/**
 * Uploaded documents of any kind. Each lies under a random name, which only its address tells, and is handed out as a download
 * and never as a page. The address ends in the name that it came with, for people to read.
 */
export class Documents extends StoredFiles {
  /** Stores a document and returns its address. Do this last: a refusal does not take a file back. */
  keep(file: SentFile | undefined): string {
    if (!file?.content.length) return refuse('请选择文件')
    if (file.content.length > MAX_FILE) return refuse('文件不能超过10MB')
    const [, title = '', ending = ''] = /^(.*?)(\.[a-z\d]{1,8})?$/is.exec(file.name)!
    const shown = [...title.replace(/[^\p{L}\p{N}.()（）-]+/gu, '-').replace(/^[.-]+/, '')].slice(0, 30).join('') || '文件'
    const key = randomBytes(16).toString('hex')
    this.write(key + ending, file.content)
    return `/documents/${key}/${encodeURIComponent(shown)}${ending}`
  }

  /** For a document that belongs to a single record, which has gone. */
  forget(address: string) {
    const [, key, ending = ''] = /^\/documents\/([\da-f]{32})\/[^/]*?(\.[a-z\d]{1,8})?$/i.exec(address) ?? []
    if (key) this.remove(key + ending)
  }

  /** `path` is what follows "/documents/" in an address, decoded. */
  async find(path: string) {
    const [, key, name, ending = ''] = /^([\da-f]{32})\/([^/]+?(\.[a-z\d]{1,8})?)$/i.exec(path) ?? []
    if (!name) return
    const file = await this.read(key + ending)
    return file && { name, ...file }
  }
}
