import { networkInterfaces } from 'node:os'
import { fileURLToPath } from 'node:url'
import { setFlagsFromString } from 'node:v8'
import './areas'
import { furnishCompanies } from './core/furnishing'
import { firstStart } from './core/sample'
import { serve } from './core/server'
import { Service } from './core/service'
import { faultAtStart } from './core/start-faults'

// What a request makes is soon garbage. Under load V8 would keep 32 MB ready for it, let what outlives it grow to three times what is
// in use, and be no quicker.
setFlagsFromString('--semi-space-growth-factor=1')
setFlagsFromString('--heap-growing-percent=50')

const { ADMIN_PASSWORD } = process.env
const PORT = process.env.PORT || '8080'
/** `npm run dev` serves the app at a port of its own, where it follows changes. */
const APP_PORT = process.env.APP_PORT
const DATA_DIR = process.env.DATA_DIR || './data'
const SERVICE_URL = process.env.SERVICE_URL?.replace(/\/+$/, '')

// Settings of the app that have a variable of the same name.
const APP_SETTINGS = [
  'support_phone',
  'speech_url',
  'speech_client',
  'geocoding_url',
  'geocoding_key',
  'map_tiles',
  'export_name',
  'export_url',
  'web_shop_url',
]

async function start() {
  const service = SERVICE_URL ? undefined : new Service({ folder: DATA_DIR, log: (line) => console.log(line) })
  const server = await serve(service ?? new URL(SERVICE_URL!).href.replace(/\/$/, ''), {
    app: fileURLToPath(new URL('../app', import.meta.url)),
    appSettings: Object.fromEntries(APP_SETTINGS.map((name) => [name, process.env[name.toUpperCase()]])),
  })

  let stopping: Promise<void> | undefined
  async function stop() {
    await server.close()
    service?.close()
    process.exit(0)
  }
  // A service manager tells npm and this process, and npm passes it on: the second signal must not cut the stop short.
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => (stopping ??= stop()))

  // The company is made once the port is ours: its password is shown this one time.
  const address = await server.listen({ port: Number(PORT), host: '0.0.0.0' })
  const password = service && firstStart(service, ADMIN_PASSWORD)
  if (service) furnishCompanies(service.store)
  const port = APP_PORT || new URL(address).port
  console.log(`Tavrin: http://127.0.0.1:${port}`)
  const network = Object.values(networkInterfaces()).flat()
  const own = network.find((each) => each?.family === 'IPv4' && !each.internal)
  if (own) console.log(`同一网络中的手机: http://${own.address}:${port}`)
  if (password) console.log(ADMIN_PASSWORD?.trim() ? '账号 admin，密码为 ADMIN_PASSWORD 所设' : `账号 admin，密码 ${password}`)
  if (service) {
    void service.keepUp()
    setInterval(() => service.keepUp(), 3_600_000).unref()
  }
}

await start().catch((error) => {
  console.error(faultAtStart(error, { PORT, DATA_DIR, SERVICE_URL }) ?? error)
  process.exit(1)
})
