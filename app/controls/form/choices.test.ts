import { expect, test } from 'vitest'
import { paths } from '@/app/areas/suppliers/paths'
import { navigateTo } from '@/app/platform/page-stack'
import { openApp, seen, settle, tap } from '@/app/testing/app'

test('choices that were lost are not said to be none, and are asked for again at the next touch', async () => {
  const { stubs, ask } = await openApp()
  const list = '/api/suppliers/cat_list'
  const { cat_name } = ask(list).data[0]!
  stubs[list] = () => Promise.reject(new Error('offline'))
  await navigateTo(paths.add)
  await settle()
  await tap('请选择分类')
  expect(seen()).toContain('还没有读到分类，请稍候或检查网络')
  delete stubs[list]
  document.body.dispatchEvent(new Event('pointerdown', { bubbles: true }))
  await settle()
  expect(seen()).toContain(cat_name)
})
