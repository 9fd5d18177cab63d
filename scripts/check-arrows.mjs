// Imports between the rooms of the house point one way. This names every import that does not.
// Styles stay for as long as the app runs: this also names each screen of an area whose styles are not its own.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, normalize } from 'node:path'
import { fileURLToPath } from 'node:url'

/** from the ground upwards */
const ROOMS = ['platform', 'shell', 'controls', 'pickers', 'classic', 'areas']
const GROUND = ['core', 'books']
/** Helps tests, which may look everywhere. */
const FOR_TESTS = /^service\/(testing|books\/check)\/|\/(fixture|books-check)\.ts$|\.test\.ts$/
const root = fileURLToPath(new URL('..', import.meta.url))

/** What each area of the service imports of other areas, with the files that do. */
const uses = new Map()

function faultInService(from, to) {
  const [room, targetRoom] = [from, to].map((file) => file.split('/')[1])
  if (FOR_TESTS.test(`${to}.ts`)) return 'this is for tests alone'
  if (room === targetRoom || targetRoom === 'api') return
  const [rank, targetRank] = [room, targetRoom].map((each) => GROUND.indexOf(each))
  if (rank >= 0 && (targetRank < 0 || targetRank > rank)) return `${room} stands below ${targetRoom}`
  if (rank >= 0 || targetRank >= 0 || from.split('/').length < 3) return
  if (!uses.has(room)) uses.set(room, new Map())
  uses.get(room).set(targetRoom, [...(uses.get(room).get(targetRoom) ?? []), from])
}

/** What may this file import? Returns a reason when it may not. */
function fault(from, to, typesOnly) {
  const [house, room, area] = from.split('/')
  const [target, targetRoom, targetArea] = to.split('/')
  if (house === 'contract' && target !== 'contract') return 'contract/ imports nothing'
  if (house === 'service' && target === 'app') return 'the service never imports the app'
  if (house === 'service' && target === 'service') return faultInService(from, to)
  if (house !== 'app' || !area || room === 'testing') return
  if (target === 'service')
    return typesOnly && to === 'service/core/asking' ? undefined : 'the app takes only the types of service/core/asking'
  if (target !== 'app') return
  const [rank, targetRank] = [ROOMS.indexOf(room), ROOMS.indexOf(targetRoom)]
  if (rank >= 0 && targetRank > rank) return `${room} stands below ${targetRoom}`
  if (targetRoom === 'areas' && area !== targetArea && to !== `app/areas/${targetArea}/paths`)
    return `${targetArea} is another area: open its screens by its paths.ts, or move what both need to a shared room`
}

const faults = []
const files = ['app', 'service', 'contract'].flatMap((house) =>
  readdirSync(join(root, house), { recursive: true }).map((file) => `${house}/${file.replaceAll('\\', '/')}`),
)
for (const file of files) {
  if (!/\.(ts|vue)$/.test(file) || FOR_TESTS.test(file)) continue
  const text = readFileSync(join(root, file), 'utf8')
  for (const [, typesOnly, path] of text.matchAll(/(?:(import type [^']*)?from |import[ (])'((?:@\/|\.)[^']+)'/g)) {
    const to = path.startsWith('@/') ? path.slice(2) : normalize(join(dirname(file), path)).replaceAll('\\', '/')
    const reason = fault(file, to, typesOnly)
    if (reason) faults.push(`${file} imports ${path}: ${reason}`)
  }
  if (file.startsWith('app/areas/') && text.includes('<style>')) faults.push(`${file}: the styles of an area are scoped`)
}

// An area that uses no other is in no circle, nor is one that no other uses. Without those, what is left goes round.
for (let free = [0]; free.length;) {
  const used = new Set([...uses.values()].flatMap((targets) => [...targets.keys()]))
  free = [...uses].filter(([area, targets]) => !used.has(area) || ![...targets.keys()].some((target) => uses.has(target)))
  for (const [area] of free) uses.delete(area)
}
for (const [area, targets] of uses)
  for (const [target, importing] of targets)
    if (uses.has(target)) faults.push(`${area} uses ${target}, and in the end ${target} uses ${area}: ${importing.join(', ')}`)

if (faults.length) {
  console.error(faults.join('\n'))
  process.exit(1)
}
