import type { Device } from '../device'

const PREFIX = 'tavrin.'

export const browserStorage: Device['storage'] = {
  get(key) {
    const text = localStorage.getItem(PREFIX + key)
    if (text === null) return
    try {
      return JSON.parse(text)
    } catch {
      return undefined
    }
  },
  set(key, value) {
    if (value === undefined) return localStorage.removeItem(PREFIX + key)
    localStorage.setItem(PREFIX + key, JSON.stringify(value))
  },
  remove: (key) => localStorage.removeItem(PREFIX + key),
}
