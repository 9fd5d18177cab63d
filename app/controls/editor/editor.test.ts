/*
 * Opens the editor on a page of its own and gathers what it reports through `onEditOk`. The tests
 * compare these reports in both modes: with `psWhite` unset they come by themselves, with it set
 * only after the button is tapped. Taking pictures is replaced by three files in a fixed order.
 */
import { expect, test } from 'vitest'
import { type Component, h } from 'vue'
import { replaceDevice } from '@/app/platform/device'
import { registerPages } from '@/app/platform/page-stack'
import { openApp, tap } from '@/app/testing/app'
import morvEdit from './morvEdit.vue'

async function openEditor(given: { html?: string; psWhite?: boolean }) {
  const app = await openApp()
  const reports: { html: string; isPublic: boolean }[] = []
  const page: Component = { render: () => h(morvEdit, { ...given, onEditOk: (contents) => reports.push(contents) }) }
  registerPages([{ 'test/editor': async () => ({ default: page }) }], async () => ({ default: page }))
  await app.open('test/editor')
  replaceDevice({
    isAllowed: async () => true,
    takePictures: async () => ['a', 'b', 'c'].map((name) => new File([name], name)),
  })
  return { ...app, reports }
}

test('the editor reports its text when it is ready and after each change, pictures in the order chosen', async () => {
  const html = '<p>第一行</p><ins>第二行</ins>'
  const { reports, stubs } = await openEditor({ html })
  expect(reports.map((each) => each.html)).toEqual([html])

  // The counter puts the order of the uploads into the addresses. The third is refused, so the
  // text must hold the first two, in order, and nothing for the third.
  let number = 0
  stubs['/api/upload/upload_url'] = () =>
    ++number === 3 ? { status: -1, msg: '' } : { status: 1, msg: '', data: `/uploads/${number}.jpg` }
  await tap('插入图片')
  const last = reports.at(-1)!.html
  expect([...last.matchAll(/src="([^"]+)"/g)].map(([, src]) => src)).toEqual(['/uploads/1.jpg', '/uploads/2.jpg'])
  expect(last).toContain('alt="图片"')
})

test('in submit mode only the button reports', async () => {
  const { reports } = await openEditor({ psWhite: true })
  await tap('分割线')
  // The rule has already been inserted here, and the ready editor has not reported either.
  expect(reports).toEqual([])
  await tap('提交')
  expect(reports).toMatchObject([{ html: expect.stringContaining('<hr>'), isPublic: true }])
})
