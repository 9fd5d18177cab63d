import { found, nothing, openEndpoint } from '../core/endpoints'
import { text } from '../core/fields'

/** Offers the published package to every installed app that is not of its version. */
export default {
  '/api/update/check': openEndpoint({ version: text() }, ({ version }) => {
    const { APP_VERSION = '', APP_PACKAGE = '', APP_PACKAGE_SHA256: sha256 = '' } = process.env
    const isNewer = APP_PACKAGE && version !== APP_VERSION.replaceAll('.', '')
    return isNewer ? { ...found(APP_PACKAGE.replace(/^\w+:\/\//, '')), sha256 } : nothing('已是最新版本')
  }),
}
