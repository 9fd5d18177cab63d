// A built service with a data folder of its own, for one walk.
import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const PASSWORD = 'password'

/** `built` is the folder that holds the built app and its service. */
export async function startService(built = 'dist') {
  const folder = mkdtempSync(join(tmpdir(), 'tavrin-'))
  const service: ChildProcess = spawn(process.execPath, [fileURLToPath(new URL(`../${built}/service/main.js`, import.meta.url))], {
    env: { ...process.env, PORT: '0', DATA_DIR: folder, ADMIN_PASSWORD: PASSWORD },
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  const address = await new Promise<string>((resolve, reject) => {
    service.stdout!.on('data', (text) => {
      const url = /http:\S+/.exec(String(text))?.[0]
      if (url) resolve(url)
    })
    service.once('exit', () => reject(new Error('the service did not start')))
  })
  return {
    address,
    /** the texts that the service has sent to phones */
    outbox: () => readFileSync(join(folder, 'outbox.txt'), 'utf8'),
    async stop() {
      service.kill()
      await once(service, 'exit')
      rmSync(folder, { recursive: true, force: true })
    },
  }
}
