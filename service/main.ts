import { fileURLToPath } from 'node:url'
import { firstStart } from './core/sample'
import { serve } from './core/server'
import { Service } from './core/service'

const { PORT = '8080', DATA_DIR = './data', ADMIN_PASSWORD, SERVICE_URL = '' } = process.env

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
]

const service = new Service({ folder: DATA_DIR, log: (line) => console.log(line) })
const password = firstStart(service, ADMIN_PASSWORD)
const server = await serve(service, {
  app: fileURLToPath(new URL('../app', import.meta.url)),
  appSettings: {
    base_url: SERVICE_URL.replace(/\/+$/, ''),
    ...Object.fromEntries(APP_SETTINGS.map((name) => [name, process.env[name.toUpperCase()]])),
  },
})
const address = await server.listen({ port: Number(PORT), host: '0.0.0.0' })
console.log(`Tavrin: ${address.replace('0.0.0.0', '127.0.0.1')}`)
if (password) console.log(`账号 admin，密码 ${password}`)
setInterval(() => service.store.measure(), 3_600_000).unref()

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, async () => {
    await server.close()
    service.close()
    process.exit(0)
  })
}
