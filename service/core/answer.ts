import { resolve } from 'node:path'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { finished } from 'node:stream'
import { promisify } from 'node:util'
import { gzip } from 'node:zlib'
import multipart from '@fastify/multipart'
import files from '@fastify/static'
import type { FastifyError, FastifyInstance, FastifyReply, FastifyRequest } from 'fastify'
import { callerOf, inTurn } from './callers'
import { isFile, type SentFile } from './fields'
import { pagePolicy } from './html'
import { MAX_FILE } from './pictures'
import { checkDeclared } from './rights'
import type { Service } from './service'
import { staticPicture } from './static-pictures'
import { showPage, webPages } from './web-pages'

/** Only these have an answer. The body of any other request would be held in memory for nothing. */
const METHODS = ['GET', 'HEAD', 'POST']

/** What is large stays in memory until it has come, so a caller has few such requests on their way. The others are not read yet. */
const LARGE = 64 * 1024
const receiving = inTurn(8)
const takeTurn = ({ raw, headers, ip }: FastifyRequest, reply: FastifyReply) =>
  new Promise<void>((begin) => {
    if (raw.method !== 'POST' || Number(headers['content-length']) <= LARGE) return begin()
    const caller = callerOf(ip)
    void receiving(caller, () => {
      begin()
      return arrived(raw, reply.raw, () => receiving.isWaitedFor(caller))
    })
  })

/** Ends with the body, or with the answer where that needs none. One that stands still gives way to those who wait for its turn. */
const SLOWEST = { bytes: 16 * 1024, ms: 5000 }
const arrived = (raw: IncomingMessage, answer: ServerResponse, isWaitedFor: () => boolean) =>
  new Promise<void>((end) => {
    let before = raw.socket.bytesRead
    const watch = setInterval(() => {
      const { bytesRead } = raw.socket
      if (bytesRead - before < SLOWEST.bytes && isWaitedFor()) raw.destroy()
      before = bytesRead
    }, SLOWEST.ms)
    const stop = () => {
      clearInterval(watch)
      end()
    }
    finished(raw, stop)
    finished(answer, stop)
  })

async function bodyOf(request: FastifyRequest, isHeard: (body: Record<string, unknown>) => boolean): Promise<Record<string, unknown>> {
  if (!request.isMultipart()) return (request.body ?? {}) as Record<string, unknown>
  const body: Record<string, unknown> = {}
  // Beside its file, a form may hold as much as a request without one.
  let room = request.server.initialConfig.bodyLimit!
  try {
    for await (const part of request.parts()) {
      if (part.type === 'file') {
        // The token leads the form.
        if (!isHeard(body)) {
          request.raw.unpipe().resume()
          return body
        }
        body[part.fieldname] = { name: part.filename ?? '', content: await part.toBuffer() } satisfies SentFile
        continue
      }
      room -= Buffer.byteLength(part.value as string)
      if (room < 0) throw Object.assign(new Error('the fields are too large'), { code: 'FST_ERR_CTP_BODY_TOO_LARGE' })
      // Some forms send the file's path on the phone under the same name.
      if (!isFile(body[part.fieldname])) body[part.fieldname] = part.value
    }
  } catch (error) {
    // What is still on its way is read past, not kept.
    request.raw.unpipe().resume()
    // Whatever the reader stumbles over is a fault of the request.
    throw Object.assign(error as FastifyError, { statusCode: 400 })
  }
  return body
}

/**
 * Taking a large text apart holds everybody up for a moment. So it is done for those alone who are signed in, and others are answered
 * between two of them.
 */
const parsing = inTurn(1)
function parseInTurn(server: FastifyInstance, service: Service) {
  const parse = server.getDefaultJsonParser('error', 'error')
  server.addContentTypeParser<string>('application/json', { parseAs: 'string' }, (request, text, done) => {
    if (text.length <= LARGE) return void parse(request, text, done)
    const [, token = ''] = /"app_token"\s*:\s*"([^"]+)"/.exec(text) ?? []
    if (!service.sessions.find(token)) return done(null, {})
    void parsing('', async () => void parse(request, text, done))
  })
}

/** How to offer a file, and under which name. */
const disposition = (how: 'inline' | 'attachment', name: string) =>
  `${how}; filename*=UTF-8''${Buffer.from(name).toString('hex').replace(/../g, '%$&')}`

const TOO_LARGE: Record<string, string> = {
  FST_REQ_FILE_TOO_LARGE: '文件不能超过10MB',
  FST_ERR_CTP_BODY_TOO_LARGE: '内容太多，无法保存',
}

/** What is shorter goes out in a few packets as it is. */
const LONG = 4096
const compressed = promisify(gzip)

/** Answers the phones' requests, and hands out pictures and web pages. */
export async function answerRequests(server: FastifyInstance, service: Service) {
  // Compressing runs beside the requests, and holds none of them up.
  server.addHook('onSend', async (request, reply, payload) => {
    const accepted = /\bgzip\b/.test(String(request.headers['accept-encoding']))
    if (typeof payload !== 'string' || Buffer.byteLength(payload) < LONG || !accepted || reply.hasHeader('Content-Encoding')) return payload
    reply.headers({ 'Content-Encoding': 'gzip', Vary: 'Accept-Encoding' }).removeHeader('Content-Length')
    return compressed(payload)
  })

  server.addHook('onRequest', async ({ method }, reply) => {
    if (!METHODS.includes(method)) return reply.code(405).header('Connection', 'close').send('')
  })
  server.addHook('onRequest', takeTurn)
  parseInTurn(server, service)
  // What calls itself JSON counts as a file, too: as a text it would be parsed at once, whoever sends it.
  const isPartAFile = (_: unknown, type = '', fileName?: string) => fileName !== undefined || /^application\/(octet-stream|json)/.test(type)
  await server.register(multipart, { isPartAFile, limits: { fileSize: MAX_FILE, files: 1, fields: 200 } })

  // Also what never reaches an endpoint is answered as a refusal: a reply without a status would count as success.
  server.setErrorHandler<FastifyError>((error, request, reply) => {
    // The route, not the address, which can hold a token.
    if ((error.statusCode ?? 500) >= 500) service.log(`${request.routeOptions.url} failed: ${error.stack}`)
    return reply.code(error.statusCode ?? 500).send({ status: -1, msg: TOO_LARGE[error.code] ?? '请求格式不对', data: '' })
  })

  const answer = async (request: FastifyRequest) => {
    const path = new URL(request.url, 'http://service').pathname
    return service.answer(path, await bodyOf(request, (body) => service.hears(path, body)), {
      origin: request.headers.origin,
      ip: request.ip,
      key: request.headers['idempotency-key']?.toString(),
      asRead: request.headers['as-read']?.toString(),
    })
  }
  for (const [path, { open }] of service.endpoints) if (open === true) server.post(path, { bodyLimit: LARGE }, answer)
  server.post('/api/*', answer)
  server.post('/users/*', answer)

  if (service.pictures.folder) {
    await server.register(files, {
      root: resolve(service.pictures.folder),
      prefix: '/uploads/',
      decorateReply: false,
      immutable: true,
      maxAge: '1y',
    })
  }
  server.get<{ Params: { '*': string } }>('/documents/*', async (request, reply) => {
    const found = await service.documents.find(request.params['*'])
    if (!found) return reply.code(404).send('')
    reply.headers({ 'Content-Disposition': disposition('attachment', found.name), 'Content-Length': found.size })
    return reply.type('application/octet-stream').send(found.content)
  })
  server.get('/static/*', async (request, reply) => {
    const picture = staticPicture(decodeURIComponent(new URL(request.url, 'http://service').pathname))
    if (!picture) return reply.code(404).send('')
    return reply.type('image/svg+xml').header('Cache-Control', 'public, max-age=86400').send(picture)
  })
  for (const [path, page] of Object.entries(webPages())) {
    if (page.needs !== 'public') checkDeclared(path, page.needs)
    server.get(path, async (request, reply) => {
      const sent = { ...(request.query as object), ...(request.params as object) }
      const origin = `${request.protocol}://${request.host}`
      const {
        page: html,
        status = 200,
        fileName,
      } = await service.inTurn(sent, request.ip, async () => showPage(service, page, sent, origin))
      if (fileName) reply.header('Content-Disposition', disposition('inline', fileName))
      reply.headers({ 'Cache-Control': 'no-store', 'Referrer-Policy': 'no-referrer', ...pagePolicy() })
      return reply.code(status).type('text/html; charset=utf-8').send(html.text)
    })
  }
}
