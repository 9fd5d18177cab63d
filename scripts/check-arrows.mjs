// Imports between the rooms of the house point one way. This names every import that does not.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, normalize } from 'node:path'
import { fileURLToPath } from 'node:url'

const SHARED = ['platform', 'shell', 'controls', 'pickers']
const root = fileURLToPath(new URL('..', import.meta.url))

/** What may this file import? Returns a reason when it may not. */
function fault(from, to) {
  const [room, area] = from.split('/')
  const [target, targetArea] = to.split('/')
  if (room === 'contract' && target !== 'contract') return 'contract/ imports nothing'
  if (room === 'service' && target === 'app') return 'the service never imports the app'
  if (room !== 'app' || from.split('/').length < 3 || area === 'testing') return
  if (target === 'service') return 'the app never imports the service'
  if (target !== 'app') return
  const [rank, targetRank] = [SHARED.indexOf(area), SHARED.indexOf(targetArea)]
  if (area === targetArea) return
  if (targetRank < 0) return `${targetArea} is another area: open its screens by path, or move what both need to a shared room`
  if (rank >= 0 && targetRank > rank) return `${area} stands below ${targetArea}`
}

let faults = 0
const files = ['app', 'service', 'contract'].flatMap((room) =>
  readdirSync(join(root, room), { recursive: true }).map((file) => `${room}/${file}`),
)
for (const file of files) {
  if (!/\.(ts|vue)$/.test(file) || file.endsWith('.test.ts')) continue
  const text = readFileSync(join(root, file), 'utf8')
  for (const [, path] of text.matchAll(/(?:from |import\()'((?:@\/|\.)[^']+)'/g)) {
    const to = path.startsWith('@/') ? path.slice(2) : normalize(join(dirname(file), path))
    const reason = fault(file, to)
    if (reason) {
      faults++
      console.error(`${file} imports ${path}: ${reason}`)
    }
  }
}
if (faults) process.exit(1)
