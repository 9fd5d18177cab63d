import { clock } from '../core/clock'
import { found, guestEndpoint } from '../core/endpoints'
import { file, refuse } from '../core/fields'
import { GuestPictures } from './tables'

/** What all who are not signed in may upload in a day: some tens of licences. */
const A_DAY = 50 * 1024 * 1024
/** A file takes no less of the disk. */
const LEAST = 4096

// A company that signs up sends its licence before it has an account.
const keepPicture = guestEndpoint({ img: file }, ({ img }, { service, records }) => {
  if (records.company) return found(service.pictures.keep(img))
  const size = Math.max(img?.content.length ?? 0, LEAST)
  if (records.sum(GuestPictures, 'size', { add_time: { from: clock.today() } }) + size > A_DAY) refuse('今天上传的图片太多，请明天再试')
  const address = service.pictures.keep(img)
  records.add(GuestPictures, { address, size, add_time: clock.now() })
  return found(address)
})

export default {
  '/api/upload/upload': keepPicture,
  '/api/upload/upload_url': keepPicture,
}
