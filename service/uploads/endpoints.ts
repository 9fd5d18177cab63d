import { clock } from '../core/clock'
import { found, guestEndpoint } from '../core/endpoints'
import { file, refuse } from '../core/fields'
import { recent } from '../core/recent'

const MB = 1024 * 1024
/** What people who are not signed in may upload in a day: some tens of licences from an address, and some hundreds in all. */
const [OF_CALLER, IN_ALL] = [50 * MB, 500 * MB]
/** A file takes no less of the disk. */
const LEAST = 4096

const uploaded = recent<number>(86_400_000)

// A company that signs up sends its licence before it has an account.
const keepPicture = guestEndpoint({ img: file }, ({ img }, { service, records, ip }) => {
  if (records.company) return found(service.pictures.keep(img))
  const size = Math.max(img?.content.length ?? 0, LEAST)
  const counted = [ip, 'all'].map((whose) => `${clock.today()} ${whose}`)
  const [own = 0, all = 0] = counted.map((each) => (uploaded.get(service, each) ?? 0) + size)
  if (own > OF_CALLER || all > IN_ALL) refuse('今天上传的图片太多，请明天再试')
  const address = service.pictures.keep(img)
  uploaded.set(service, counted[0]!, own)
  uploaded.set(service, counted[1]!, all)
  return found(address)
})

export default {
  '/api/upload/upload': keepPicture,
  '/api/upload/upload_url': keepPicture,
}
