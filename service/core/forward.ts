import http from 'node:http'
import https from 'node:https'
import type { FastifyInstance } from 'fastify'
import { staticPicture } from './static-pictures'

/**
 * Hands every request on to another back-end service. The phone still talks to one address, so that service need not know
 * of browsers and their rules. Pictures of the app's own that it lacks are drawn here.
 */
export function forwardRequests(server: FastifyInstance, address: string) {
  const { request: ask } = address.startsWith('https:') ? https : http
  server.removeAllContentTypeParsers()
  server.addContentTypeParser('*', (_request, payload, done) => done(null, payload))

  // Only what lies under the address is offered. That service may read "%2F" as the sign that it stands for.
  const leaves = (url: string) => !new URL(address + url.replace(/%2f|%5c/gi, '/')).href.startsWith(`${address}/`)

  server.all('/*', (request, reply) => {
    if (leaves(request.url)) return reply.code(404).send('')
    const drawn = request.url.startsWith('/static/') ? staticPicture(decodeURIComponent(request.url.replace(/\?.*/, ''))) : undefined
    const draw = () => reply.code(200).type('image/svg+xml').send(drawn)
    const onward = ask(
      address + request.url,
      { method: request.method, headers: { ...request.headers, host: new URL(address).host } },
      (answer) => {
        if (drawn && answer.statusCode !== 200) {
          answer.resume()
          return draw()
        }
        return reply.code(answer.statusCode!).headers(answer.headers).send(answer)
      },
    )
    onward.on('error', () => (drawn ? draw() : reply.code(502).send({ statusCode: 500, status: -1, msg: '服务没有应答', data: '' })))
    request.raw.pipe(onward)
  })
}
