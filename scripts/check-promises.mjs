// Names each promise that nobody waits for: what comes after it would run too early, and its failure would be told to nobody. Where that
// is meant, `void` says so. The lint reads no types inside Vue files, so it gets a copy of the sources with their scripts alone.
import { spawnSync } from 'node:child_process'
import { copyFileSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { parse } from 'vue/compiler-sfc'
// The types of requests, which tell that `askService` is a promise.
import './list-endpoints.mjs'
import { root } from './ready.mjs'

const copy = join(root, 'dist/promises')
const rules = {
  'typescript/no-floating-promises': 'error',
  'typescript/no-misused-promises': ['error', { checksVoidReturn: false }],
}

/** The script on the lines where it stands in its file. */
function scriptOf(text) {
  const { scriptSetup } = parse(text, { sourceMap: false }).descriptor
  return scriptSetup ? '\n'.repeat(scriptSetup.loc.start.line - 1) + scriptSetup.content : ''
}

rmSync(copy, { recursive: true, force: true })
for (const room of ['app', 'service', 'contract', 'e2e']) {
  for (const file of readdirSync(join(root, room), { recursive: true })) {
    const [from, to] = [join(root, room, file), join(copy, room, file)]
    if (!/\.(ts|vue)$/.test(file)) continue
    mkdirSync(dirname(to), { recursive: true })
    if (file.endsWith('.ts')) copyFileSync(from, to)
    else writeFileSync(`${to}.ts`, `${scriptOf(readFileSync(from, 'utf8'))}\nexport default {} as never`)
  }
}
copyFileSync(join(root, 'tsconfig.json'), join(copy, 'tsconfig.json'))
writeFileSync(join(copy, 'rules.json'), JSON.stringify({ plugins: ['typescript'], categories: { correctness: 'off' }, rules }))

const given = ['--type-aware', '--no-ignore', '--config', 'rules.json', '.']
const { status, stdout, stderr } = spawnSync(join(root, 'node_modules/.bin/oxlint'), given, { cwd: copy, encoding: 'utf8' })
rmSync(copy, { recursive: true })
if (status !== 0) {
  console.error((stdout + stderr).replaceAll('.vue.ts:', '.vue:'))
  process.exit(1)
}
