// The app with hot reload at the address of Vite, the service behind it.
import { spawn } from 'node:child_process'
import { buildIfOld, installPackages, root } from './ready.mjs'

installPackages()
buildIfOld()
spawn('npx', ['vite'], { cwd: root, stdio: 'inherit' })
await import('../dist/service/main.js')
