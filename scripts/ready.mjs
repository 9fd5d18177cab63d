// What a fresh clone needs before anything can run: the packages, and a build that is newer than its sources.
import { spawnSync } from 'node:child_process'
import { existsSync, readdirSync, statSync } from 'node:fs'
import { homedir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url))

/** Runs a command in the project's folder and ends this one when it fails. */
export function run(command, ...given) {
  const { status } = spawnSync(command, given, { cwd: root, stdio: 'inherit' })
  if (status !== 0) process.exit(status ?? 1)
}

const changed = (path) => (existsSync(path) ? statSync(path).mtimeMs : 0)

/** Also those that build the app: on a server, NODE_ENV=production would leave them out. */
export function installPackages() {
  const installed = existsSync(join(root, 'node_modules/vite')) && changed(join(root, 'node_modules/.package-lock.json'))
  if (installed >= changed(join(root, 'package-lock.json'))) return
  // The user of a service often has no home folder, where npm keeps what it downloads.
  const cache = existsSync(homedir()) ? [] : ['--cache', join(root, 'dist/npm')]
  run('npm', 'ci', '--include=dev', '--no-audit', '--no-fund', ...cache)
}

export function buildIfOld() {
  const built = Math.min(...['app/index.html', 'service/main.js'].map((file) => changed(join(root, 'dist', file))))
  const sources = ['app', 'service', 'contract'].flatMap((room) =>
    readdirSync(join(root, room), { recursive: true }).map((file) => join(root, room, file)),
  )
  // Only types, which every check of them writes anew.
  const typesOnly = join(root, 'service/api.ts')
  const settings = ['package-lock.json', 'vite.config.ts', 'vite.service.config.ts'].map((file) => join(root, file))
  if (![...sources, ...settings].some((file) => file !== typesOnly && changed(file) > built)) return
  console.log('Building the app…')
  run('npm', 'run', 'build', '--silent')
}

const BROWSERS = ['chromium', 'chromium-browser', 'google-chrome', '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome']

const found = (command) => spawnSync('sh', ['-c', 'command -v "$1"', 'sh', command], { encoding: 'utf8' }).stdout.trim()

/** The browser for walks and pictures: the one that CHROMIUM names, else Chromium or Chrome where they usually are. */
export const findBrowser = () => (process.env.CHROMIUM ? [process.env.CHROMIUM] : BROWSERS).map(found).find(Boolean)

/** The engine of iPhones, which Debian has. It needs a screen, if only a pretended one. */
export const hasWebKit = () => ['WebKitWebDriver', 'Xvfb'].every(found)
