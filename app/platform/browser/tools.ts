import { version } from '@/package.json'
import type { Device } from '../device'
import { openOtherApp } from './other-apps'

export const browserTools: Pick<Device, 'version' | 'copy' | 'call' | 'play'> = {
  version,
  async copy(text) {
    if (navigator.clipboard) return navigator.clipboard.writeText(text)
    // Without a secure connection the browser copies only what is selected.
    const field = document.createElement('textarea')
    field.value = text
    field.style.cssText = 'position: fixed; opacity: 0'
    document.body.append(field)
    field.select()
    const copied = document.execCommand('copy')
    field.remove()
    if (!copied) throw new Error('not copied')
  },
  async call(phoneNumber) {
    openOtherApp(`tel:${phoneNumber.replace(/[^\d+*#]/g, '')}`)
  },
  play: (soundAddress) => new Audio(soundAddress).play(),
}
