// Pictures from the user's side: taken or chosen, uploaded, looked at, saved to the phone's album.
import { permitted } from '@/app/controls/permission/permission'
import { device, type Source, storage } from '@/app/platform/device'
import { choose, cover, toast } from '@/app/platform/dialogs'
import { serviceUrl } from '@/app/shell/config'
import { sendFile, Unanswered } from '@/app/shell/request'
import { REFUSED } from '@/contract/envelope'

/** New or stored pictures, at most `count`; none when the user turned back. */
export async function choosePictures(count = 1, wish: { original?: boolean; video?: boolean } = {}): Promise<File[]> {
  const take = (from: Source) => device.takePictures({ from, count, ...wish })
  const allowed = await Promise.all([device.isAllowed('photo'), device.isAllowed('album')]).catch(() => [true])
  if (!allowed.includes(false)) return take('either')
  const at = await choose(['相机拍照', '从相册选图'])
  if (at < 0 || !(await permitted(at ? 'album' : 'photo'))) return []
  return take(at ? 'album' : 'camera')
}

/** Stores a picture with the service and resolves with its address. A refusal tells its reason. */
export async function uploadPicture(picture: File, API_URL = '/api/upload/upload'): Promise<string> {
  const { status, msg, data } = await sendFile(API_URL, 'img', picture, { app_token: storage.get<string>('app_token') ?? '' })
  const address = status !== REFUSED && typeof data === 'string' ? data.replace(/[\r\n]/g, '') : ''
  if (address) return address
  toast((status === REFUSED && msg) || '上传图片失败', { ms: 1500 })
  throw new Unanswered(msg)
}

/** Opens the viewer over the whole list, at the given picture. */
export async function previewImg(picture: string, list: string[] = [picture]) {
  const at = Math.max(0, list.indexOf(picture))
  const wanted = await cover<string>(() => import('./PictureViewer.vue'), { pictures: list.map(serviceUrl), at })
  if (wanted) await savePicture(wanted)
}

async function savePicture(address: string) {
  if (!(await permitted('album'))) return
  const url = serviceUrl(address)
  const answer = await device.download(url).catch(() => undefined)
  if (answer?.status !== 200) return toast('下载失败')
  try {
    await device.saveToAlbum(answer.file, url.split(/[?#]/)[0]!.split('/').at(-1) || 'picture')
    toast('保存成功', { icon: 'success' })
  } catch (fault) {
    // Whoever closes the share sheet knows that nothing was saved.
    if ((fault as Error).name !== 'AbortError') toast('保存失败')
  }
}

/** An address without a file name is the bare web site: there is no picture. */
export const hasPicture = (address: string) => /\/[^/]+$/.test(address.replace(/^https?:\/\/[^/]+/, ''))
