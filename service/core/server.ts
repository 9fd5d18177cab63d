import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import multipart from '@fastify/multipart'
import files from '@fastify/static'
import fastify from 'fastify'
import type { SentFile } from './fields'
import { MAX_FILE } from './pictures'
import type { Service } from './service'
import { staticPicture } from './static-pictures'
import { webPages } from './web-pages'

export interface ServerSettings {
  /** the built app */
  app: string
  /** what the app is told at its start, such as the address of another service */
  appSettings: Record<string, string>
}

/** Serves the app, the pictures and the requests at one address. */
export async function serve(service: Service, { app, appSettings }: ServerSettings) {
  const server = fastify({ bodyLimit: 2 * 1024 * 1024, forceCloseConnections: true })
  await server.register(multipart, { limits: { fileSize: MAX_FILE + 1, files: 1, fields: 200 } })

  server.addHook('onSend', async (_request, reply) => {
    reply.header('X-Content-Type-Options', 'nosniff')
  })

  const answer = async (request: {
    url: string
    headers: { origin?: string }
    body: unknown
    isMultipart(): boolean
    parts(): AsyncIterable<unknown>
  }) => {
    let body = (request.body ?? {}) as Record<string, unknown>
    if (request.isMultipart()) {
      body = {}
      for await (const part of request.parts()) {
        const sent = part as { type: string; fieldname: string; value?: unknown; filename?: string; toBuffer(): Promise<Buffer> }
        body[sent.fieldname] =
          sent.type === 'file' ? ({ name: sent.filename ?? '', content: await sent.toBuffer() } satisfies SentFile) : sent.value
      }
    }
    return service.handle(new URL(request.url, 'http://service').pathname, body, request.headers.origin)
  }
  server.post('/api/*', answer as never)
  server.post('/users/*', answer as never)

  if (service.pictures.folder) {
    await server.register(files, {
      root: service.pictures.folder,
      prefix: '/uploads/',
      decorateReply: false,
      immutable: true,
      maxAge: '1y',
    })
  }
  server.get('/static/*', async (request, reply) => {
    const picture = staticPicture(decodeURIComponent(new URL(request.url, 'http://service').pathname))
    if (!picture) return reply.code(404).send('')
    return reply.type('image/svg+xml').header('Cache-Control', 'public, max-age=86400').send(picture)
  })
  for (const [path, page] of Object.entries(webPages)) {
    server.get(path, async (request, reply) =>
      reply.type('text/html; charset=utf-8').send(page(service, request.query as Record<string, string>)),
    )
  }

  const index = join(app, 'index.html')
  if (existsSync(index)) {
    // A setting can hold any text: "<" would end the script element that carries it.
    const told = JSON.stringify(appSettings).replaceAll('<', '\\u003c')
    const page = readFileSync(index, 'utf8').replace(/(<script id="settings"[^>]*>)[^<]*/, (_, start) => start + told)
    server.get('/', async (_request, reply) => reply.type('text/html; charset=utf-8').header('Cache-Control', 'no-cache').send(page))
    await server.register(files, { root: join(app, 'assets'), prefix: '/assets/', immutable: true, maxAge: '1y', preCompressed: true })
    for (const name of ['manifest.webmanifest']) server.get(`/${name}`, async (_request, reply) => reply.sendFile(name, app))
  }
  return server
}
