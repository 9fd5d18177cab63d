import { device } from '@/app/platform/device'
import { loading, modal } from '@/app/platform/dialogs'
import type { ReplyEnvelope } from '@/contract/envelope'
import { config } from './config'

async function isIntact(file: Blob, sha256: string): Promise<boolean> {
  const digest = new Uint8Array(await crypto.subtle.digest('SHA-256', await file.arrayBuffer()))
  return [...digest].map((byte) => byte.toString(16).padStart(2, '0')).join('') === sha256.toLowerCase()
}

/** An installed app replaces itself when the service publishes another version. Only the published package is installed. */
export async function checkForUpdate() {
  const { packages, version } = device
  if (!packages) return
  const sent = { type: '2', version: version.replaceAll('.', '') }
  const { body } = await device.post(`${config.base_url}/api/update/check`, sent).catch(() => ({ body: undefined }))
  const { status, data, sha256 = '' } = (body ?? {}) as Partial<ReplyEnvelope<string>> & { sha256?: string }
  if (Number(status) !== 1 || !data) return

  let end: (() => void) | undefined
  let over = false
  void modal({ title: '有版本更新', cancel: false }).then(() => {
    if (!over) end = loading('正在安装中，请等待~', { wholeApp: true })
  })
  const finish = (content: string) => {
    over = true
    end?.()
    return modal({ content, cancel: false })
  }
  const answer = await device.download(`http://${data}`).catch(() => undefined)
  if (answer?.status !== 200) return finish('下载失败！')
  try {
    if (!(await isIntact(answer.file, sha256))) throw new Error('not the published package')
    await packages.install(answer.file)
  } catch {
    return finish('安装失败！')
  }
  packages.restart()
  return finish('安装完成')
}
