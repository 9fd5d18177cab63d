// The app with hot reload at the address of Vite, the service behind it.
import { spawn } from 'node:child_process'
import { buildIfOld, installPackages, root } from './ready.mjs'

installPackages()
buildIfOld()
const vite = spawn('node_modules/.bin/vite', { cwd: root, stdio: 'inherit' })
process.once('exit', () => vite.kill())
await import('../dist/service/main.js')
