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
  const main = fileURLToPath(new URL(`../${built}/service/main.js`, import.meta.url))
  let service: ChildProcess
  async function begin(port = '0') {
    service = spawn(process.execPath, [main], {
      env: { ...process.env, PORT: port, DATA_DIR: folder, ADMIN_PASSWORD: PASSWORD },
      stdio: ['ignore', 'pipe', 'inherit'],
    })
    return new Promise<string>((resolve, reject) => {
      service.stdout!.on('data', (text) => {
        const url = /http:\S+/.exec(String(text))?.[0]
        if (url) resolve(url)
      })
      service.once('exit', () => reject(new Error('the service did not start')))
    })
  }
  async function end() {
    service.kill()
    await once(service, 'exit')
  }
  const address = await begin()
  return {
    address,
    /** the texts that the service has sent to phones */
    outbox: () => readFileSync(join(folder, 'outbox.txt'), 'utf8'),
    /** Nobody reaches it while `meanwhile` runs. */
    async restart(meanwhile: () => Promise<unknown>) {
      await end()
      await meanwhile()
      await begin(new URL(address).port)
    },
    async stop() {
      await end()
      rmSync(folder, { recursive: true, force: true })
    },
  }
}
