// The app with hot reload at the address of Vite, the service behind it. The service is built and started anew when its sources change.
import { spawn } from 'node:child_process'
import { buildIfOld, installPackages, root } from './ready.mjs'

installPackages()
buildIfOld()
const vite = 'node_modules/.bin/vite'
// Node watches the file itself, so it has to stay in its place.
const building = [vite, 'build', '--watch', '--emptyOutDir=false', '--logLevel', 'warn', '--config', 'vite.service.config.ts']
const serving = ['--watch', '--watch-preserve-output', 'dist/service/main.js']
const started = [building, [vite], serving].map((given) => spawn(process.execPath, given, { cwd: root, stdio: 'inherit' }))
for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => process.exit())
process.once('exit', () => started.forEach((each) => each.kill()))
