// @vitest-environment node
import { once } from 'node:events'
import http from 'node:http'
import { connect } from 'node:net'
import { expect, onTestFinished, test, vi } from 'vitest'
import { colleague, named } from '../testing/people'
import { sampleService } from '../testing/sample-company'
import { collect, collectedFiles } from './collected'
import { refuse, required, text } from './fields'
import { htmlPage, markup } from './html'
import { OperationLog } from './operation-log'
import { MAX_FILE } from './pictures'
import { serve } from './server'
import type { Service } from './service'
import { webPage } from './web-pages'

let shown = 0
const page = webPage('reports.read', { name: required(text(), '名称') }, ({ name }) => {
  shown++
  if (name === 'broken') throw new Error('broken')
  return name === 'unknown' ? refuse('没有找到客户') : { page: htmlPage('报表', markup`<p>${name}</p>`), fileName: '报表.html' }
})
collect({
  ...Object.fromEntries(collectedFiles('endpoints.ts')),
  './reports/web-pages.ts': { default: { '/api/report/user/:user/app_token/:app_token': page } },
})

async function started() {
  const service = sampleService()
  const log = vi.spyOn(service, 'log').mockReturnValue()
  return { service, log, server: await serve(service, { app: '', appSettings: {} }) }
}

test('a page checks its token, escapes what it prints, and keeps the token out of the log', async () => {
  const { service, server, log } = await started()
  const token = service.sessions.open(1)
  const get = (name: string, app_token = token) => server.inject(`/api/report/user//app_token/${app_token}?name=${name}`)
  const shown = await get('<b>')
  expect(shown.body).toContain('<p>&#60;b&#62;</p>')
  expect(shown.headers['content-security-policy']).toMatch(/^script-src 'self' .*frame-ancestors 'self'$/)
  expect(decodeURIComponent(shown.headers['content-disposition']!)).toBe("inline; filename*=UTF-8''报表.html")
  const others = await Promise.all([get('a', 'wrong'), get('a', ''), get(''), get('unknown'), get('broken')])
  expect([shown, ...others].map(({ statusCode }) => statusCode)).toEqual([200, 401, 401, 400, 400, 500])
  expect(log).toHaveBeenCalledExactlyOnceWith(expect.not.stringContaining(token))
})

test('in a multipart request the file counts before a text of its name; a broken one and one of too much text are refused', async () => {
  const { server, log } = await started()
  const post = async (body: string, boundary = '; boundary=B') =>
    (
      await server.inject({
        method: 'POST',
        url: '/api/upload/upload',
        headers: { 'content-type': `multipart/form-data${boundary}` },
        body,
      })
    ).json()
  const picture = '--B\r\nContent-Disposition: form-data; name="img"; filename="a.gif"\r\n\r\nGIF89a\r\n'
  const path = '--B\r\nContent-Disposition: form-data; name="img"\r\n\r\n/photos/a.gif\r\n'
  for (const body of [picture + path, path + picture]) expect(await post(`${body}--B--`)).toMatchObject({ status: 1 })
  for (const reply of [await post(picture), await post(path), await post('x'), await post(picture, '')]) expect(reply.status).toBe(-1)
  const text = (name: string) => `--B\r\nContent-Disposition: form-data; name="${name}"\r\n\r\n${'x'.repeat(900_000)}\r\n`
  expect(await post(`${text('a')}${text('b')}${picture}--B--`)).toMatchObject({ status: 1 })
  expect(await post(`${text('a')}${text('b')}${text('c')}${picture}--B--`)).toMatchObject({ status: -1, msg: '内容太多，无法保存' })
  const parse = vi.spyOn(JSON, 'parse')
  await post('--B\r\nContent-Disposition: form-data; name="a"\r\nContent-Type: application/json\r\n\r\n[[1]]\r\n--B--')
  expect(parse.mock.calls.flat()).not.toContain('[[1]]')
  parse.mockRestore()
  expect(log).not.toHaveBeenCalled()
})

test.each([
  ['no token', () => '', -2],
  ['a token of nobody', () => 'made up', -2],
  ['that of somebody without the right', (service: Service) => colleague(service, 'sales.read').app_token, -1],
])('whoever sends %s is turned away before the file has come', async (_, tokenOf, status) => {
  const { server, service } = await started()
  const token = tokenOf(service)
  const before = token && `--B\r\nContent-Disposition: form-data; name="app_token"\r\n\r\n${token}\r\n`
  const address = await server.listen({ port: 0 })
  const request = http.request(`${address}/api/Manual/add_edit`, {
    method: 'POST',
    headers: { 'content-type': 'multipart/form-data; boundary=B' },
  })
  request.write(`${before}--B\r\nContent-Disposition: form-data; name="image"; filename="a.gif"\r\n\r\nGIF89a`)
  const reply = await new Promise<http.IncomingMessage>((resolve) => request.on('response', resolve))
  expect(JSON.parse(Buffer.concat(await reply.toArray()).toString())).toMatchObject({ status })
  request.destroy()
  await server.close()
})

test('a body that nobody reads is not waited for, and one that stands still gives way to the next', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  const { server } = await started()
  const address = await server.listen({ port: 0 })
  onTestFinished(() => server.close())
  const begun = (method: string, url: string) => {
    const headers = { 'content-type': 'application/json', 'content-length': 1_000_000 }
    const request = http.request(address + url, { method, headers, agent: false }).on('error', () => {})
    request.write('{')
    return request
  }
  const [refused] = (await once(begun('PUT', '/api/index/login'), 'response')) as [http.IncomingMessage]
  expect(refused.statusCode).toBe(405)

  const body = JSON.stringify({ name: 'x'.repeat(100_000) })
  const headers = { 'content-type': 'application/json' }
  const ask = () => fetch(`${address}/api/custom/add_edit`, { method: 'POST', headers, body })
  const tooLong = Array.from({ length: 8 }, () => once(begun('POST', '/api/index/login'), 'response'))
  expect((await Promise.all(tooLong)).map(([{ statusCode }]) => statusCode)).toEqual(Array(8).fill(413))
  expect((await ask()).ok).toBe(true)

  const held = Array.from({ length: 8 }, () => begun('POST', '/api/custom/add_edit'))
  await Promise.all(held.map((request) => once(request, 'socket')))
  const reply = ask()
  const soon = () => new Promise<undefined>((end) => setTimeout(end, 50))
  while (!(await Promise.race([reply, soon()]))) vi.advanceTimersByTime(5000)
  expect(await (await reply).json()).toMatchObject({ status: -2 })
})

test('of many requests in one packet each waits until the answer before it was taken, and others come in between', async () => {
  const { service, server } = await started()
  const address = await server.listen({ port: 0 })
  onTestFinished(() => server.close())
  const somebodyElse = async () => (await fetch(`${address}/index/index/yhxy`)).text()
  await somebodyElse()
  const packet = (path: string, times = 200) => {
    const socket = connect(Number(new URL(address).port), '127.0.0.1').pause()
    socket.write(`GET ${path} HTTP/1.1\r\nHost: tavrin\r\n\r\n`.repeat(times))
    onTestFinished(() => void socket.destroy())
    return socket
  }

  const opened = vi.spyOn(service.documents, 'find')
  packet(service.documents.keep({ name: 'a.bin', content: Buffer.alloc(MAX_FILE) }))
  await vi.waitFor(() => expect(opened).toHaveBeenCalled())
  await somebodyElse()
  expect(opened).toHaveBeenCalledOnce()

  shown = 0
  packet(`/api/report/user//app_token/${service.sessions.open(1)}?name=a`).resume()
  await vi.waitFor(() => expect(shown).toBeGreaterThan(0), { interval: 1 })
  await somebodyElse()
  expect(shown).toBeLessThan(100)

  // No browser sends so many, and each takes memory.
  const flood = packet('/', 600).on('error', () => {})
  await once(flood.resume(), 'close')
})

test('whoever sends many requests waits for their own, and others come in between', async () => {
  const service = sampleService()
  const answered: string[] = []
  const [busy, other] = ['何文斌', '李想'].map((name) => named(service, name).app_token)
  await Promise.all(
    [busy, busy, busy, other].map((app_token) =>
      service.answer('/api/goods/goods_list', { app_token }).then(() => answered.push(app_token === busy ? 'busy' : 'other')),
    ),
  )
  expect(answered).toEqual(['busy', 'other', 'busy', 'busy'])
})

test('a document is only ever a download, of the kind that it was stored as', async () => {
  const { service, server } = await started()
  const address = service.documents.keep({ name: '../报价 单.html', content: Buffer.from('<script>') })
  const { headers, body } = await server.inject(address)
  expect([body, headers['content-type']]).toEqual(['<script>', 'application/octet-stream'])
  expect(decodeURIComponent(headers['content-disposition']!)).toBe("attachment; filename*=UTF-8''报价-单.html")
  for (const other of [address.replace('.html', '.exe'), '/documents/..%2Ftavrin.db'])
    expect((await server.inject(other)).statusCode).toBe(404)
})

test('the log has the address of whoever asks, which only a proxy on this machine may name', async () => {
  const { service, server } = await started()
  const app_token = service.sessions.open(1)
  for (const remoteAddress of ['127.0.0.1', '10.0.0.5']) {
    const body = { app_token, name: `经${remoteAddress}` }
    const headers = { 'x-forwarded-for': '10.0.0.9' }
    const reply = await server.inject({ method: 'POST', url: '/api/custom/add_edit', remoteAddress, headers, body })
    expect(reply.json()).toMatchObject({ status: 0 })
  }
  const logged = service.store.company(1).find(OperationLog, { limit: 2 })
  expect(logged.map(({ ip_address }) => ip_address)).toEqual(['10.0.0.5', '10.0.0.9'])
})
