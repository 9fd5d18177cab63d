import { existsSync, readFileSync } from 'node:fs'
import type { ServerResponse } from 'node:http'
import { Socket } from 'node:net'
import { join } from 'node:path'
import files from '@fastify/static'
import fastify, { type FastifyInstance } from 'fastify'
import { answerRequests } from './answer'
import { forwardRequests } from './forward'
import { allowScriptsOf, pagePolicy } from './html'
import type { Service } from './service'

interface ServerSettings {
  /** the built app */
  app: string
  /** what the app is told at its start */
  appSettings: Record<string, string | undefined>
}

/** Whoever takes nothing of an answer for so long is gone. */
const PATIENCE = 60_000
/** Browsers and proxies send one request at a time on a connection. Whoever sends so many ahead only fills the memory with them. */
const MOST_WAITING = 500

/**
 * What nobody takes stays in memory. So of the requests that come on a connection without waiting for their answers, each is
 * begun once the answer before it has left.
 */
function keepLittle(server: FastifyInstance) {
  const latest = new WeakMap<Socket, ServerResponse>()
  const waiting = new WeakMap<Socket, number>()
  server.addHook('onRequest', ({ raw: { socket } }, { raw }, begin) => {
    const before = latest.get(socket)
    latest.set(socket, raw)
    if (!before || before.writableFinished) return begin()
    const ahead = waiting.get(socket) ?? 0
    if (ahead === MOST_WAITING) return void socket.destroy()
    waiting.set(socket, ahead + 1)
    before.once('close', () => {
      waiting.set(socket, waiting.get(socket)! - 1)
      if (!socket.destroyed) begin()
    })
  })
  server.addHook('onSend', async ({ raw: { socket } }) => {
    // Only now: an upload may wait long for its turn.
    if (socket instanceof Socket) socket.setTimeout(PATIENCE)
  })
}

/** Serves the app, the pictures and the requests at one address. A text as service is the address of another one. */
export async function serve(service: Service | string, { app, appSettings }: ServerSettings) {
  // A proxy on this machine tells who asks; anybody else could claim to be anyone.
  const server = fastify({
    bodyLimit: 2 * 1024 * 1024,
    // Ten megabytes over a poor network take some minutes. What has not come by then never ends.
    requestTimeout: 5 * 60_000,
    forceCloseConnections: true,
    trustProxy: 'loopback',
  })
  keepLittle(server)
  server.addHook('onSend', async (_request, reply) => {
    reply.header('X-Content-Type-Options', 'nosniff')
  })
  if (typeof service === 'string') await server.register(async (requests) => forwardRequests(requests, service))
  else await answerRequests(server, service)

  const index = join(app, 'index.html')
  if (existsSync(index)) {
    // A setting can hold any text: "<" would end the script element that carries it.
    const told = JSON.stringify(appSettings).replaceAll('<', '\\u003c')
    const built = readFileSync(index, 'utf8')
    allowScriptsOf(built)
    const page = built.replace(/(<script id="settings"[^>]*>)[^<]*/, (_, start) => start + told)
    server.get('/', async (_request, reply) =>
      reply
        .type('text/html; charset=utf-8')
        .headers({ 'Cache-Control': 'no-cache', ...pagePolicy() })
        .send(page),
    )
    await server.register(files, { root: join(app, 'assets'), prefix: '/assets/', immutable: true, maxAge: '1y', preCompressed: true })
    for (const name of ['manifest.webmanifest', 'app-icon.png']) server.get(`/${name}`, async (_, reply) => reply.sendFile(name, app))
  }
  return server
}
