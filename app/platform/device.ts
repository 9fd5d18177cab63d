// What the phone gives. In a browser each part does the nearest thing the browser can honestly do; a native shell or a
// test puts its own parts in with `replaceDevice`.
import { browserHttp } from './browser/http'
import { browserPermissions } from './browser/permissions'
import { browserPictures } from './browser/pictures'
import { browserPosition } from './browser/position'
import { browserStorage } from './browser/storage'
import { browserTools } from './browser/tools'

export interface Answer {
  status: number
  body: unknown
}

export interface Upload {
  /** the name of the part that carries the file */
  part: string
  /** without one, the fields go alone */
  file?: Blob
  fields: Record<string, string>
}

export interface Keyed {
  /** tells the service a request that is sent again from another one that is filled in alike */
  key: string
  /** what the form of an edit had read */
  asRead?: string
}

/** Where pictures and codes come from; "either" leaves it to the user. */
export type Source = 'camera' | 'album' | 'either'

/** What the user is asked to allow. */
export type Use = 'photo' | 'scan' | 'album' | 'phone' | 'position'

export type CodeKind = 'barCode' | 'qrCode' | 'datamatrix' | 'pdf417'

/** In the gcj02 frame that Chinese maps use. */
export interface Position {
  latitude: number
  longitude: number
  /** where the phone can tell it */
  address?: string
}

export interface KeptFiles {
  /** Keeps one more copy and resolves with its path, which ends in its name. */
  keep(file: Blob, name: string): Promise<string>
  /** their paths, the newest first */
  list(): Promise<string[]>
  remove(path: string): Promise<void>
  /** in the phone's document viewer */
  open(path: string): Promise<void>
}

export interface Device {
  /** Each rejects when there is no answer at all. */
  post(url: string, body: object, sending?: Keyed): Promise<Answer>
  upload(url: string, upload: Upload, sending?: Keyed): Promise<Answer>
  /** "none", "2g", "3g", "4g", "wifi" or "unknown" */
  networkType(): Promise<string>
  /** Any HTTP status resolves. `name` is the file's, where the answer tells it. */
  download(url: string): Promise<{ status: number; file: Blob; name?: string }>
  /** The app's own files, which stay on the phone until they are removed. Each rejects when it fails. */
  files(): Promise<KeptFiles>

  /** of the app itself */
  version: string
  /** Only an installed app has them: a browser gets the newest pages from the service anyway. */
  packages?: { install(file: Blob): Promise<void>; restart(): void }

  system: 'android' | 'ios' | 'other'
  /** Rejects when the phone cannot tell. */
  isAllowed(use: Use): Promise<boolean>
  /** The phone's own question to the user. Rejects when it cannot be put. */
  askFor(use: Use): Promise<'granted' | 'refused' | 'failed'>
  openSettings(): Promise<void>

  /** New or stored pictures, at most `count`; none when the user turned back. Big photos come smaller unless `original`. */
  takePictures(wish: { from: Source; count: number; video?: boolean; original?: boolean }): Promise<File[]>
  saveToAlbum(picture: Blob, name: string): Promise<void>
  /** The text of a code, "" when a picture holds none, undefined when the user turned back. */
  scan(wish: { from: Source; kinds: CodeKind[] }): Promise<string | undefined>

  /** One exact reading; rejects with an error whose message tells the user why there is none. */
  position(): Promise<Position>
  /** Opens the phone's own map there. */
  showPlace(place: Position): void
  copy(text: string): Promise<void>
  call(phoneNumber: string): Promise<void>
  play(soundAddress: string): Promise<void>
  /** Keeps values with their types; undefined for what was never set. */
  storage: { get(key: string): unknown; set(key: string, value: unknown): void; remove(key: string): void }
}

export const device: Device = {
  ...browserHttp,
  ...browserPermissions,
  ...browserPictures,
  ...browserPosition,
  ...browserTools,
  // The scanner's view and its reader load when a code is scanned.
  scan: async (wish) => (await import('./browser/scanner')).scan(wish),
  files: async () => (await import('./browser/files')).browserFiles,
  storage: browserStorage,
}

export const replaceDevice = (parts: Partial<Device>) => Object.assign(device, parts)

/** The phone's key-value storage. */
export const storage = {
  get: <T = unknown>(key: string) => device.storage.get(key) as T | undefined,
  set: (key: string, value: unknown) => device.storage.set(key, value),
  remove: (key: string) => device.storage.remove(key),
}
