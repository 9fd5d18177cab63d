import { afterEach, expect, test, vi } from 'vitest'
import { openApp, settle } from '@/app/testing/app'
import { replaceDevice } from '@/app/platform/device'
import { dialogs } from '@/app/platform/dialogs'
import { checkForUpdate } from './update-check'

afterEach(() => {
  vi.unstubAllEnvs()
  replaceDevice({ packages: undefined })
})

const SHA_OF_NEW = '11507a0e2f5e69d5dfa40a62a1bd7b6ee57e6bcd85c67c9b8431b36fff21c437'

const cases: [string, { version: string; content?: string; status?: number }, string | undefined, number][] = [
  ['the published package', { version: '1.0.1' }, '安装完成', 1],
  ['another package', { version: '1.0.1', content: 'forged' }, '安装失败！', 0],
  ['a package that is not there', { version: '1.0.1', status: 404 }, '下载失败！', 0],
  ['the same version', { version: '1.1.0' }, undefined, 0],
]
test.each(cases)('an installed app meets %s', async (_, { version, content = 'new', status = 200 }, message, installed) => {
  vi.stubEnv('APP_VERSION', '1.1.0')
  vi.stubEnv('APP_PACKAGE', 'http://files.example/tavrin.apk')
  vi.stubEnv('APP_PACKAGE_SHA256', SHA_OF_NEW)
  await openApp()
  const install = vi.fn(async () => {})
  replaceDevice({ version, packages: { install, restart: () => {} }, download: async () => ({ status, file: new Blob([content]) }) })
  void checkForUpdate()
  await settle(20)
  if (message) {
    // Whoever reads the first message late sees no mark that never ends.
    dialogs.modals[0]!.answer({ confirm: true, text: '' })
    await settle()
    expect(dialogs.masks).toEqual([])
  }
  expect(dialogs.modals[0]?.request.content).toBe(message)
  expect(install).toHaveBeenCalledTimes(installed)
})
