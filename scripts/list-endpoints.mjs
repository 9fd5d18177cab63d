// Types cannot be collected from folders as code can. This writes `service/api.ts`, which names the types of all endpoint
// files, so that the app's requests are checked against them. The file is not kept in git: no area has to edit it.
import { readdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { root } from './ready.mjs'

const files = readdirSync(join(root, 'service'), { recursive: true })
  .filter((file) => file.endsWith('endpoints.ts') && !file.startsWith('core'))
  .map((file) => `./${file.replaceAll('\\', '/').slice(0, -3)}`)
  .sort()

writeFileSync(
  join(root, 'service/api.ts'),
  [
    '// Written by scripts/list-endpoints.mjs at every `npm run types`.',
    ...files.map((file, at) => `type File${at} = typeof import('${file}').default`),
    `export interface Api extends ${files.map((_, at) => `File${at}`).join(', ')} {}\n`,
  ].join('\n'),
)
