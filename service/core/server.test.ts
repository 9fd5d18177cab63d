import { createHash } from 'node:crypto'
import { mkdirSync, mkdtempSync, rmSync, statSync, writeFileSync } from 'node:fs'
import http from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join, relative } from 'node:path'
import { gunzipSync } from 'node:zlib'
import { expect, test } from 'vitest'
import '../areas'
import { owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'
import { serve } from './server'
import { Service } from './service'

const settings = { app: '', appSettings: {} }
const post = (body: string) => ({ method: 'POST', url: '/api/index/login', headers: { 'content-type': 'application/json' }, body }) as const

test('a request that cannot be read is refused in a form that no caller takes for success', async () => {
  const server = await serve(new Service(), settings)
  for (const [body, msg] of [
    ['{"user_name":', '请求格式不对'],
    [JSON.stringify({ password: 'x'.repeat(100_000) }), '内容太多，无法保存'],
  ])
    expect((await server.inject(post(body!))).json()).toMatchObject({ status: -1, msg })
})

test('a long reply is sent compressed to whoever can read that, a short one as it is', async () => {
  const service = sampleService()
  const other = await serve(service, settings)
  // Also through a server that only passes it on.
  const server = await serve(await other.listen({ port: 0 }), settings)
  const { app_token } = owner(service)
  const ask = async (asked: typeof server, limit: number, encoding: string) => {
    const headers = { 'content-type': 'application/json', 'accept-encoding': encoding }
    const reply = await asked.inject({ method: 'POST', url: '/api/goods/goods_list', headers, payload: { app_token, limit } })
    const isCompressed = reply.headers['content-encoding'] === 'gzip'
    return [isCompressed, JSON.parse((isCompressed ? gunzipSync(reply.rawPayload) : reply.rawPayload).toString()).data.length]
  }
  for (const asked of [other, server]) {
    expect([await ask(asked, 50, 'gzip, br'), await ask(asked, 1, 'gzip, br')]).toEqual([
      [true, 50],
      [false, 1],
    ])
    expect(await ask(asked, 50, 'identity')).toEqual([false, 50])
  }
  await other.close()
})

test('another service answers in place of the bundled one', async () => {
  const other = await serve(new Service(), settings)
  const server = await serve(await other.listen({ port: 0 }), settings)
  expect((await server.inject(post('{}'))).json()).toMatchObject({ status: -1, msg: '账号不能为空' })
  expect((await server.inject('/index/index/yhxy')).body).toContain('用户协议')
  await other.close()
  expect((await server.inject(post('{}'))).json()).toMatchObject({ statusCode: 500 })
  expect((await server.inject('/static/app-icon.svg')).headers['content-type']).toBe('image/svg+xml')
})

test('nothing beside the address of another service can be reached', async () => {
  const other = http.createServer(({ url }, reply) => reply.end(url)).listen(0)
  const { port } = other.address() as AddressInfo
  const server = await serve(`http://127.0.0.1:${port}/inside`, settings)
  const address = await server.listen({ port: 0 })
  // A raw request: everything else tidies its address first.
  const get = (path: string) =>
    new Promise<string>((resolve) =>
      http.get(address, { path }, (reply) =>
        reply
          .setEncoding('utf8')
          .on('data', resolve)
          .on('end', () => resolve('')),
      ),
    )
  for (const path of ['/a..b?c=/../d', '/a/../b']) expect(await get(path)).toMatch(/^\/inside\//)
  for (const path of ['/../outside', '/a/../../outside', '/%2e%2E/outside', '/..%2foutside', '/..']) expect(await get(path)).toBe('')
  await server.close()
  other.close()
})

test('the app runs the scripts that its own page was built with, and no other one', async () => {
  const app = mkdtempSync(join(tmpdir(), 'app-'))
  const script = "if (old) document.body.innerHTML = '<p>旧</p>'"
  mkdirSync(join(app, 'assets'))
  writeFileSync(join(app, 'index.html'), `<script id="settings">{}</script><script>${script}</script>`)
  const server = await serve(new Service(), { app, appSettings: {} })
  const policy = (await server.inject('/')).headers['content-security-policy']
  expect(policy).toContain(createHash('sha256').update(script).digest('base64'))
  expect(policy).not.toContain('unsafe-inline')
  rmSync(app, { recursive: true })
})

test('stored pictures are handed out, also from a folder beside the program', async () => {
  const folder = relative('.', mkdtempSync(join(tmpdir(), 'server-')))
  const service = new Service({ folder })
  const server = await serve(service, settings)
  const address = service.pictures.keep({ name: 'a.jpg', content: Buffer.from([0xff, 0xd8, 0xff, 0]) })
  expect((await server.inject(address)).headers['content-type']).toBe('image/jpeg')
  // Nobody else on the machine reads the books, or the papers among the pictures.
  for (const part of ['tavrin.db', 'tavrin.db-wal', 'pictures', 'documents']) expect(statSync(join(folder, part)).mode & 0o077).toBe(0)
  service.close()
  rmSync(folder, { recursive: true })
})
