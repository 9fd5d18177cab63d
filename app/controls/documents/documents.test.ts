/*
 * Covers stored documents from the block that shows them to the copy kept on the device, and
 * uploads that go with a form. The blocks are mounted straight onto the body, beside the opened
 * app, and the outcome is read from the toasts, modals and opened files. Failures are brought
 * about by replacing a single part of the device or one reply of the service.
 */
import { expect, test } from 'vitest'
import { createApp } from 'vue'
import { device, replaceDevice } from '@/app/platform/device'
import { dialogs } from '@/app/platform/dialogs'
import { askWithFile } from '@/app/shell/request'
import { modalText, openApp, path, settle, tap, toastText } from '@/app/testing/app'
import AttachmentBlock from './AttachmentBlock.vue'
import { keptFiles } from './documents'

function block(address: string | null) {
  const place = document.body.appendChild(document.createElement('div'))
  createApp(AttachmentBlock, { address }).mount(place)
  return place
}

// The query is cut off and an encoded name is decoded; 100%.7z cannot be decoded and stays as it
// is. Without an address there is neither title nor attachment, so both lookups give undefined.
test.each([
  ['https://files.example.com/a/report.final.docx?v=1.2', 'final.docx', '#bcdffb'],
  ['https://files.example.com/a/%E5%90%88%E5%90%8C.PDF', '合同.PDF', '#ebebeb'],
  ['/a/100%.7z', '100%.7z', '#E6C0EA'],
  [null, undefined, undefined],
])('%s is shown as %s', (address, title, ground) => {
  const place = block(address)
  expect(place.querySelector('.title')?.textContent).toBe(title)
  expect(place.querySelector<HTMLElement>('.attachment')?.style.background).toBe(ground)
})

test('each tap keeps a copy of a stored document; a failure says so and leaves the page usable', async () => {
  const { service, opened } = await openApp()
  block(service.documents.keep({ name: '报价单.pdf', content: Buffer.from('%PDF') }))
  await tap('报价单.pdf')
  await expect.poll(modalText, { timeout: 20_000 }).toMatch(/^地址为：.*报价单\.pdf$/)
  await tap('取消')
  expect(opened).toEqual([])
  await tap('预览')
  await expect.poll(() => opened).toHaveLength(1)
  // The copy whose opening was declined counts too: the first tap and the preview kept one each.
  expect(await keptFiles()).toHaveLength(2)

  const files = await device.files()
  // Only `keep` fails, so the download still succeeds and the message must be the one about
  // saving. The missing address further down fails earlier, before anything is kept.
  replaceDevice({ files: async () => ({ ...files, keep: () => Promise.reject(new Error('full')) }) })
  await tap('预览')
  await expect.poll(toastText).toBe('保存失败')
  block('/documents/0/gone.pdf')
  await tap('gone.pdf')
  await expect.poll(toastText).toBe('下载失败')
  // A mask left behind by one of the failures would block the page.
  expect(dialogs.masks).toEqual([])
})

test('a save with a file ends as every other request does', async () => {
  const { stubs } = await openApp()
  const save = (file?: Blob) => askWithFile('/api/upload/upload', {}, 'img', file)
  expect((await save(new Blob([new Uint8Array([0xff, 0xd8, 0xff])]))).data).toMatch(/\.jpg$/)
  expect(await save()).toMatchObject({ status: -1, msg: '请选择图片' })
  stubs['/api/upload/upload'] = () => ({ statusCode: 500 })
  await expect(save()).rejects.toThrow('unanswered')
  expect(toastText()).toContain('服务器请求失败')
  stubs['/api/upload/upload'] = () => ({ status: -2 })
  // Status -2 ends at the login page, so the test waits for the app to settle and not for this
  // save.
  void save()
  await settle()
  expect(path()).toBe('pages/index/login/login')
})
