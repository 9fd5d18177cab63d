import { permitted } from '@/app/controls/permission/permission'
import { device } from '@/app/platform/device'
import { choose, toast } from '@/app/platform/dialogs'

/** The text of a scanned code, or nothing. Without `from` the user is asked: camera or album. */
export async function scan(from?: 'camera' | 'album'): Promise<string | undefined> {
  from ??= (['camera', 'album'] as const)[await choose(['仅相机扫码', '相册识别扫码'])]
  if (!from || !(await permitted(from === 'camera' ? 'scan' : 'album'))) return
  const text = await device.scan({ from, kinds: ['barCode', 'qrCode', 'datamatrix', 'pdf417'] }).catch(() => undefined)
  if (text === '') toast('扫码失败,请选择正确的二维码、条码')
  return text || undefined
}
