import { permitted } from '@/app/controls/permission/permission'
import { device, type Position } from '@/app/platform/device'
import { cover, loading, modal } from '@/app/platform/dialogs'
import { config } from '@/app/shell/config'

/** Where the phone is now. Nothing when it cannot tell; the user has then read why. */
export async function takePosition(): Promise<Position | undefined> {
  if (!(await permitted('position'))) return
  const done = loading('正在定位')
  try {
    return await device.position()
  } catch (reason) {
    const content = reason instanceof Error ? reason.message : String(reason)
    void modal({ title: '获取定位失败原因', content, cancel: false, confirmText: '知道了' })
  } finally {
    done()
  }
}

/** Lets the user move a map under a pin. Nothing when they turned back. */
export const choosePlace = (start?: Position) => cover<Required<Position>>(() => import('./PlaceChooser.vue'), { start })

interface FoundAddress {
  result?: { location?: { lat?: number; lng?: number } }
}

/** Asks the geocoding service of the settings where an address lies. Without such a service nothing is sent. */
export async function getLocationByAddress(address: string): Promise<FoundAddress> {
  if (!config.geocoding_url) throw new Error('地址解析错误')
  const query = `?key=${config.geocoding_key}&address=${encodeURIComponent(address)}`
  const { status, file } = await device.download(`${config.geocoding_url}/ws/geocoder/v1/${query}`)
  if (status !== 200) throw new Error('地址解析错误')
  return JSON.parse(await file.text()) as FoundAddress
}

/** The coordinates of an address as a form keeps them, one that is missing as empty text. Nothing, in silence, when it is not found. */
export async function coordinatesOf(address: string): Promise<{ lat: string; lng: string } | undefined> {
  const location = (await getLocationByAddress(address).catch(() => undefined))?.result?.location
  return location ? { lat: String(location.lat || ''), lng: String(location.lng || '') } : undefined
}
