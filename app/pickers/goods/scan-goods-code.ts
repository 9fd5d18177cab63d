import { permitted } from '@/app/controls/permission/permission'
import { device } from '@/app/platform/device'
import { choose } from '@/app/platform/dialogs'

/** The text of a scanned code; nothing when the user turned back or no code was found. */
export async function scanGoodsCode(): Promise<string | undefined> {
  const way = await choose(['仅相机扫码', '相册识别扫码'])
  if (way < 0 || !(await permitted(way ? 'album' : 'scan'))) return
  return device.scan({ from: way ? 'album' : 'camera', kinds: ['barCode', 'qrCode', 'datamatrix', 'pdf417'] }).catch(() => undefined)
}
