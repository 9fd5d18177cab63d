import type { Device } from '../device'
import { choose, toast } from '../dialogs'

const READABLE = ['image/jpeg', 'image/png', 'image/gif', 'image/webp']

/** A photo as the service takes it, and quick to send where the line is slow. */
async function fitting(picture: File, original?: boolean): Promise<File> {
  if (picture.size < (original ? 9e6 : 8e5) && READABLE.includes(picture.type)) return picture
  try {
    const image = await createImageBitmap(picture)
    const scale = Math.min(1, (original ? 4000 : 2000) / Math.max(image.width, image.height))
    const canvas = document.createElement('canvas')
    canvas.width = image.width * scale
    canvas.height = image.height * scale
    const field = canvas.getContext('2d')!
    // Clear parts would turn black.
    field.fillStyle = '#fff'
    field.fillRect(0, 0, canvas.width, canvas.height)
    field.drawImage(image, 0, 0, canvas.width, canvas.height)
    image.close()
    const smaller = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.85))
    return smaller ? new File([smaller], picture.name.replace(/\.\w+$/, '.jpg'), { type: 'image/jpeg' }) : picture
  } catch {
    return picture
  }
}

/** Gives a file to the browser's downloads, from where the phone opens it. */
export function handOver(file: File) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = file.name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

export const browserPictures: Pick<Device, 'takePictures' | 'saveToAlbum'> = {
  async takePictures({ from, count, video, original }) {
    // Android's own picture chooser has no camera in it.
    if (from === 'either' && navigator.userAgent.includes('Android')) {
      const at = await choose([video ? '拍摄' : '相机拍照', '从相册选图'])
      if (at < 0) return []
      from = at ? 'album' : 'camera'
    }
    const field = document.createElement('input')
    field.type = 'file'
    field.accept = video ? 'video/*' : 'image/*'
    field.multiple = count > 1
    field.hidden = true
    if (from === 'camera') field.setAttribute('capture', 'environment')
    // Some browsers forget a field that stands nowhere.
    document.body.append(field)
    const files = await new Promise<File[]>((resolve) => {
      field.addEventListener('change', () => resolve([...(field.files ?? [])]))
      field.addEventListener('cancel', () => resolve([]))
      field.click()
    })
    field.remove()
    if (files.length > count) toast(`一次最多选${count}个，已取前${count}个`)
    const taken = files.slice(0, count)
    return video ? taken : Promise.all(taken.map((picture) => fitting(picture, original)))
  },
  async saveToAlbum(picture, name) {
    const file = new File([picture], name, { type: picture.type })
    // On an iPhone only the share sheet reaches the album.
    if (/iPhone|iPad|iPod/.test(navigator.userAgent) && navigator.canShare?.({ files: [file] })) {
      return navigator.share({ files: [file] })
    }
    handOver(file)
  },
}
