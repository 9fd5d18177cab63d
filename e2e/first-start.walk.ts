import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { expect, test } from 'vitest'

test.each([
  ['', /密码 \S{8}\n/],
  ['our own secret', /ADMIN_PASSWORD/],
])('the first start prints only a password that it made itself (given: "%s")', async (ADMIN_PASSWORD, told) => {
  const DATA_DIR = mkdtempSync(join(tmpdir(), 'tavrin-'))
  const main = fileURLToPath(new URL('../dist/service/main.js', import.meta.url))
  const service = spawn(process.execPath, [main], { env: { ...process.env, PORT: '0', DATA_DIR, ADMIN_PASSWORD } })
  const ended = once(service, 'exit')
  let printed = ''
  for await (const text of service.stdout.setEncoding('utf8')) {
    // A service manager signals the whole group, and npm passes that on.
    if ((printed += text).includes('账号')) for (const ms of [0, 2, 4, 8]) setTimeout(() => service.kill(), ms)
  }
  expect(await ended).toEqual([0, null])
  rmSync(DATA_DIR, { recursive: true })
  expect(printed).toMatch(told)
  expect(printed).not.toContain('secret')
})
