import type { Device } from '../device'
import { choose, toast } from '../dialogs'

export const browserPictures: Pick<Device, 'takePictures' | 'saveToAlbum'> = {
  async takePictures({ from, count, video }) {
    // Android's own picture chooser has no camera in it.
    if (from === 'either' && navigator.userAgent.includes('Android')) {
      const at = await choose([video ? '拍摄' : '相机拍照', '从相册选择'])
      if (at < 0) return []
      from = at ? 'album' : 'camera'
    }
    const field = document.createElement('input')
    field.type = 'file'
    field.accept = video ? 'video/*' : 'image/*'
    field.multiple = count > 1
    if (from === 'camera') field.setAttribute('capture', 'environment')
    const files = await new Promise<File[]>((resolve) => {
      field.addEventListener('change', () => resolve([...(field.files ?? [])]))
      field.addEventListener('cancel', () => resolve([]))
      field.click()
    })
    if (files.length > count) toast(`一次最多选${count}个，已取前${count}个`)
    return files.slice(0, count)
  },
  async saveToAlbum(picture, name) {
    const file = new File([picture], name, { type: picture.type })
    // On an iPhone only the share sheet reaches the album.
    if (/iPhone|iPad|iPod/.test(navigator.userAgent) && navigator.canShare?.({ files: [file] })) {
      return navigator.share({ files: [file] })
    }
    const link = document.createElement('a')
    link.href = URL.createObjectURL(file)
    link.download = name
    link.click()
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
  },
}
