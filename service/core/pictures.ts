import { randomBytes } from 'node:crypto'
import { refuse, type SentFile } from './fields'
import { StoredFiles } from './stored-files'

const SIGNATURES: [string, (content: Buffer) => boolean][] = [
  ['jpg', (content) => content.subarray(0, 3).equals(Buffer.from([0xff, 0xd8, 0xff]))],
  ['png', (content) => content.subarray(1, 4).toString('latin1') === 'PNG'],
  ['gif', (content) => content.subarray(0, 4).toString('latin1') === 'GIF8'],
  ['webp', (content) => content.subarray(8, 12).toString('latin1') === 'WEBP'],
]

export const MAX_FILE = 10 * 1024 * 1024

/** Uploaded pictures: told by their content, under names of our own that need no encoding and hold no list sign. */
export class Pictures extends StoredFiles {
  /** Stores a picture and returns its address. */
  keep(file: SentFile | undefined): string {
    if (!file?.content.length) return refuse('请选择图片')
    if (file.content.length > MAX_FILE) return refuse('图片不能超过10MB')
    const [ending] = SIGNATURES.find(([, fits]) => fits(file.content)) ?? refuse('不支持这种图片格式，请截图后再上传')
    const name = `${randomBytes(12).toString('hex')}.${ending}`
    this.write(name, file.content)
    return `/uploads/${name}`
  }
}
