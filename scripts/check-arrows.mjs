// Imports between the rooms of the house point one way. This names every import that does not.
// Styles stay for as long as the app runs: this also names each class that an area styles and another place uses.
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

/** class → the area that styles it wherever it stands */
const styled = new Map()
const screens = files
  .filter((file) => file.endsWith('.vue'))
  .map((file) => {
    const [markup, style = ''] = readFileSync(join(root, file), 'utf8').split(/<style(?= scoped|>)/)
    return { file, area: file.split('/')[1], markup, style: style.startsWith('>') ? style : '' }
  })
for (const { file, area, style } of screens) {
  if (SHARED.includes(area)) continue
  for (const [, name] of style.matchAll(/^\.([\w-]+)(?= \{|[:,])/gm)) styled.set(name, { file, area })
}
for (const { file, area, markup } of screens) {
  for (const [, names] of markup.matchAll(/class="([^"]*)"/g)) {
    for (const name of new Set(names.match(/[\w-]+/g))) {
      const owner = styled.get(name)
      if (!owner || owner.area === area) continue
      faults++
      console.error(`${file} uses the class ${name}, which ${owner.file} styles everywhere: rename one of them`)
    }
  }
}
if (faults) process.exit(1)
