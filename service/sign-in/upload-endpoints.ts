import { found, guestEndpoint } from '../core/endpoints'
import { file } from '../core/fields'

// A company that signs up sends its licence before it has an account.
const keepPicture = guestEndpoint({ img: file }, ({ img }, { service }) => found(service.pictures.keep(img)))

export default {
  '/api/upload/upload': keepPicture,
  '/api/upload/upload_url': keepPicture,
}
