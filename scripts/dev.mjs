// The app with hot reload, the service behind it. The service is built and started anew when its sources change, and then says where
// the app is.
import { spawn } from 'node:child_process'
import { join } from 'node:path'
import { createServer } from 'vite'
import { buildIfOld, installPackages, root } from './ready.mjs'

installPackages()
buildIfOld()
const vite = await createServer({ configFile: join(root, 'vite.config.ts'), server: { host: true } })
await vite.listen()

// Node watches the file itself, so it has to stay in its place.
const built = ['build', '--watch', '--emptyOutDir=false', '--logLevel', 'warn', '--config', 'vite.service.config.ts']
const building = ['node_modules/.bin/vite', ...built]
const serving = ['--watch', '--watch-preserve-output', 'dist/service/main.js']
const env = { ...process.env, APP_PORT: vite.httpServer.address().port }
const started = [building, serving].map((given) => spawn(process.execPath, given, { cwd: root, env, stdio: 'inherit' }))
for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => process.exit())
process.once('exit', () => started.forEach((each) => each.kill()))
