// A browser has no folder for an app: its files lie in the browser's database.
import type { KeptFiles } from '../device'
import { cover } from '../dialogs'
import { handOver } from './pictures'

/** Resolves once the change is stored: a full phone tells so only at the end. */
function withFiles<T>(ask: (files: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const opening = indexedDB.open('tavrin')
    opening.addEventListener('upgradeneeded', () => opening.result.createObjectStore('files'))
    opening.addEventListener('error', () => reject(opening.error))
    opening.addEventListener('success', () => {
      const work = opening.result.transaction('files', 'readwrite')
      const asked = ask(work.objectStore('files'))
      work.addEventListener('complete', () => resolve(asked.result))
      work.addEventListener('abort', () => reject(work.error))
      opening.result.close()
    })
  })
}

let lastKept = 0

export const browserFiles: KeptFiles = {
  async keep(file, name) {
    lastKept = Math.max(lastKept + 1, Date.now())
    const path = `文件/${lastKept.toString(36)}/${name}`
    const content = await file.arrayBuffer()
    await withFiles((files) => files.add(content, path))
    return path
  },
  list: async () => (await withFiles((files) => files.getAllKeys())).map(String).reverse(),
  remove: (path) => withFiles((files) => files.delete(path)),
  async open(path) {
    const content = await withFiles<ArrayBuffer | undefined>((files) => files.get(path))
    if (!content) throw new Error('no such file')
    const file = new File([content], path.split('/').at(-1)!, { type: 'application/octet-stream' })
    if (/\.(jpe?g|png|bmp|gif|webp|html?|txt)$/i.test(file.name)) void cover(() => import('./FileViewer.vue'), { file })
    else handOver(file)
  },
}
