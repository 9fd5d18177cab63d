// Documents from the user's side: fetched from an address, kept on the phone, listed and opened.
import { device } from '@/app/platform/device'
import { loading, modal, toast } from '@/app/platform/dialogs'
import { serviceUrl } from '@/app/shell/config'

/** The last part of an address or of a kept file's path. */
export function fileNameOf(address: string): string {
  const name = address.split(/[?#]/)[0]!.split('/').at(-1)!
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}

/** Fetches a file and keeps a new copy. Resolves with its path, or with nothing when the user has been told of a failure. */
export async function keepFile(address: string): Promise<string | void> {
  const loaded = loading('')
  try {
    const answer = await device.download(serviceUrl(address)).catch(() => undefined)
    if (answer?.status !== 200) return toast('下载失败')
    const name = (answer.name || fileNameOf(address) || '文件').replace(/[/\\?#]/g, '-')
    return await (await device.files()).keep(answer.file, name)
  } catch {
    toast('保存失败')
  } finally {
    loaded()
  }
}

export async function openFile(path: string) {
  try {
    await (await device.files()).open(path)
  } catch {
    toast('无法打开该文件')
  }
}

/** Keeps the file and asks whether to open it. */
export async function downloadFile(address: string) {
  const path = await keepFile(address)
  if (path && (await modal({ title: '下载保存成功,是否要打开?', content: `地址为：${fileNameOf(path)}` })).confirm) await openFile(path)
}

/** Keeps the file and opens it at once. */
export async function filePreview(address: string) {
  const path = await keepFile(address)
  if (path) await openFile(path)
}

/** The paths of all kept files, the newest first. */
export const keptFiles = async () => (await device.files()).list()

export const removeFile = async (path: string) => (await device.files()).remove(path)
