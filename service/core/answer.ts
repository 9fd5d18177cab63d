import { resolve } from 'node:path'
import multipart from '@fastify/multipart'
import files from '@fastify/static'
import type { FastifyError, FastifyInstance, FastifyRequest } from 'fastify'
import type { SentFile } from './fields'
import { MAX_FILE } from './pictures'
import type { Service } from './service'
import { staticPicture } from './static-pictures'
import { webPages } from './web-pages'

async function bodyOf(request: FastifyRequest): Promise<Record<string, unknown>> {
  if (!request.isMultipart()) return (request.body ?? {}) as Record<string, unknown>
  const body: Record<string, unknown> = {}
  for await (const part of request.parts()) {
    body[part.fieldname] = part.type === 'file' ? ({ name: part.filename, content: await part.toBuffer() } satisfies SentFile) : part.value
  }
  return body
}

const TOO_LARGE: Record<string, string> = {
  FST_REQ_FILE_TOO_LARGE: '图片不能超过10MB',
  FST_ERR_CTP_BODY_TOO_LARGE: '内容太多，无法保存',
}

/** Answers the phones' requests, and hands out pictures and web pages. */
export async function answerRequests(server: FastifyInstance, service: Service) {
  await server.register(multipart, { limits: { fileSize: MAX_FILE, files: 1, fields: 200 } })

  // Also what never reaches an endpoint is answered as a refusal: a reply without a status would count as success.
  server.setErrorHandler<FastifyError>((error, request, reply) => {
    if ((error.statusCode ?? 500) >= 500) service.log(`${request.url} failed: ${error.stack}`)
    return reply.code(error.statusCode ?? 500).send({ status: -1, msg: TOO_LARGE[error.code] ?? '请求格式不对', data: '' })
  })

  const answer = async (request: FastifyRequest) =>
    service.handle(new URL(request.url, 'http://service').pathname, await bodyOf(request), request.headers.origin, request.ip)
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
  server.get('/static/*', async (request, reply) => {
    const picture = staticPicture(decodeURIComponent(new URL(request.url, 'http://service').pathname))
    if (!picture) return reply.code(404).send('')
    return reply.type('image/svg+xml').header('Cache-Control', 'public, max-age=86400').send(picture)
  })
  for (const [path, page] of Object.entries(webPages())) {
    server.get(path, async (request, reply) =>
      reply.type('text/html; charset=utf-8').send(page(service, request.query as Record<string, string>)),
    )
  }
}
