import { chmodSync, mkdirSync } from 'node:fs'

/**
 * Shuts out the other users of the machine, also from what an earlier version left open to them. Where the file belongs to
 * somebody else, they have set its rights.
 */
export function makePrivate(path: string, mode = 0o600) {
  try {
    chmodSync(path, mode)
  } catch {
    // It works as it is.
  }
}

export function privateFolder(path: string) {
  mkdirSync(path, { recursive: true })
  makePrivate(path, 0o700)
}
