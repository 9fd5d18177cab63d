import { type Device, device, type Position } from '../device'
import { openOtherApp } from './other-apps'

const { sin, cos, sqrt, abs, PI } = Math
const EARTH = 6378245
const FLATNESS = 0.006693421622965943

const waves = (at: number, ...heights: [height: number, length: number][]) =>
  heights.reduce((sum, [height, length]) => sum + (height * sin((at * PI) / length) * 2) / 3, 0)

/** From the frame of the satellites to the one of Chinese maps, which is shifted inside China only. */
export function toGcj02({ latitude, longitude }: Position): Position {
  if (longitude < 72.004 || longitude > 137.8347 || latitude < 0.8293 || latitude > 55.8271) return { latitude, longitude }
  const x = longitude - 105
  const y = latitude - 35
  const common = 0.1 * x * y + waves(x, [20, 1 / 6], [20, 1 / 2])
  const north = -100 + 2 * x + 3 * y + 0.2 * y * y + 0.2 * sqrt(abs(x)) + common + waves(y, [20, 1], [40, 3], [160, 12], [320, 30])
  const east = 300 + x + 2 * y + 0.1 * x * x + 0.1 * sqrt(abs(x)) + common + waves(x, [20, 1], [40, 3], [150, 12], [300, 30])
  const angle = (latitude / 180) * PI
  const bend = 1 - FLATNESS * sin(angle) ** 2
  return {
    latitude: latitude + (north * 180) / (((EARTH * (1 - FLATNESS)) / (bend * sqrt(bend))) * PI),
    longitude: longitude + (east * 180) / ((EARTH / sqrt(bend)) * cos(angle) * PI),
  }
}

const REASONS: Record<number, string> = { 1: '没有位置权限', 2: '手机没有给出位置，请打开定位后重试', 3: '定位超时，请到开阔处重试' }

export const browserPosition: Pick<Device, 'position' | 'showPlace'> = {
  showPlace({ latitude, longitude, address = '' }) {
    const at = `${latitude},${longitude}`
    const name = encodeURIComponent(address || at)
    openOtherApp(device.system === 'ios' ? `maps:?ll=${at}&q=${name}` : `geo:${at}?q=${at}(${name})`)
  },
  position: () =>
    new Promise((resolve, reject) => {
      if (!window.isSecureContext || !navigator.geolocation) return reject(new Error('网址不是 https，手机不给位置。请让管理员开通 https'))
      navigator.geolocation.getCurrentPosition(
        ({ coords }) => resolve(toGcj02(coords)),
        ({ code }) => reject(new Error(REASONS[code])),
        { enableHighAccuracy: true, timeout: 15_000 },
      )
    }),
}
