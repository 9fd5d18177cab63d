// What the phone gives. In a browser each part does the nearest thing the browser can honestly do; a native shell or a
// test puts its own parts in with `replaceDevice`.
import { browserHttp } from './browser/http'
import { browserStorage } from './browser/storage'

export interface Answer {
  status: number
  body: unknown
}

export interface Upload {
  /** the name of the part that carries the file */
  part: string
  file: Blob
  fields: Record<string, string>
}

export interface Device {
  /** Each rejects when there is no answer at all. */
  post(url: string, body: object): Promise<Answer>
  upload(url: string, upload: Upload): Promise<Answer>
  /** "none", "2g", "3g", "4g", "wifi" or "unknown" */
  networkType(): Promise<string>
  /** Keeps values with their types; undefined for what was never set. */
  storage: { get(key: string): unknown; set(key: string, value: unknown): void; remove(key: string): void }
}

export const device: Device = { ...browserHttp, storage: browserStorage }

export const replaceDevice = (parts: Partial<Device>) => Object.assign(device, parts)

/** The phone's key-value storage. */
export const storage = {
  get: <T = unknown>(key: string) => device.storage.get(key) as T | undefined,
  set: (key: string, value: unknown) => device.storage.set(key, value),
  remove: (key: string) => device.storage.remove(key),
}
