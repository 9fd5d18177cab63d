import { device } from '@/app/platform/device'
import { config } from '@/app/shell/config'

/** Reads a text aloud. Returns at once: a playback that fails is no news for the user. */
export function speak(text: string) {
  const voice = { tex: text, cuid: config.speech_client, lan: 'ZH', ctp: 1, pdt: 301, vol: 100, rate: 32, per: 0, spd: 10 }
  const query = Object.entries(voice).map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
  device.play(`${config.speech_url}?${query.join('&')}`).catch(() => console.debug('the text was not read aloud'))
}
