import { expect, test } from 'vitest'
import { type Component, h, ref } from 'vue'
import PpImageUploader from '@/app/classic/PpImageUploader.vue'
import { useSubmitGuard } from '@/app/controls/form/submit-guard'
import { type Device, replaceDevice } from '@/app/platform/device'
import { registerPages } from '@/app/platform/page-stack'
import { find, openApp, settle, tap, toastText } from '@/app/testing/app'
import PictureList from './PictureList.vue'
import { previewImg } from './pictures'

const UPLOAD = '/api/upload/upload'
const photo = (name: string) => new File(['x'], name, { type: 'image/jpeg' })

/** A phone whose album hands out these files, one pick after another. */
async function openForm(form: Component, picks: string[][], phone: Partial<Device> = {}) {
  const app = await openApp()
  const wishes: object[] = []
  replaceDevice({
    system: 'android',
    isAllowed: async () => true,
    takePictures: async (wish) => {
      wishes.push(wish)
      return (picks.shift() ?? []).map(photo)
    },
    ...phone,
  })
  registerPages([{ 'test/form': async () => ({ default: form }) }], async () => ({ default: form }))
  await app.open('test/form')
  return { ...app, wishes }
}

/** Answers uploads when told to: each entry ends one. */
function heldUploads() {
  const ends: ((reply: object) => void)[] = []
  return { ends, stub: () => new Promise((resolve) => ends.push(resolve)) }
}

test('a save waits for pictures on their way and holds when one does not arrive', async () => {
  const pictures = ref<string[]>([])
  const saved: string[][] = []
  const form: Component = {
    setup() {
      const { submit } = useSubmitGuard()
      const save = () => submit(async () => !saved.push([...pictures.value]))
      return () => [
        h(PictureList<string[]>, { max: 3, modelValue: pictures.value, 'onUpdate:modelValue': (list) => (pictures.value = list) }),
        h('button', { onClick: save }, '保存'),
      ]
    },
  }
  const { stubs, wishes } = await openForm(form, [
    ['a', 'b'],
    ['c', 'd'],
  ])
  const { ends, stub } = heldUploads()
  stubs[UPLOAD] = stub
  await tap('添加图片')
  await tap('保存')
  expect(saved).toEqual([])
  ends[1]!({ status: 0, msg: '', data: '/uploads/b.jpg\r\n' })
  ends[0]!({ status: -1, msg: '图片不能超过10MB' })
  await settle()
  expect(toastText()).toBe('图片不能超过10MB')
  expect(saved).toEqual([])
  await tap('保存')
  expect(saved).toEqual([['/uploads/b.jpg']])

  await tap('添加图片')
  ends[3]!({ status: 1, msg: '', data: '/uploads/d.jpg' })
  ends[2]!({ status: 1, msg: '', data: '/uploads/c.jpg' })
  await settle()
  expect(pictures.value).toEqual(['/uploads/b.jpg', '/uploads/c.jpg', '/uploads/d.jpg'])
  expect(wishes).toMatchObject([{ count: 3 }, { count: 2 }])
})

test('a picture that the line lost stays in the form, and the save sends it again', async () => {
  const picture = ref('')
  const saved: string[] = []
  const form: Component = {
    setup() {
      const { submit } = useSubmitGuard()
      return () => [
        h(PictureList<string>, { modelValue: picture.value, 'onUpdate:modelValue': (now) => (picture.value = now) }),
        h('button', { onClick: () => submit(async () => !!saved.push(picture.value)) }, '保存'),
      ]
    },
  }
  const { stubs } = await openForm(form, [['a']])
  stubs[UPLOAD] = () => Promise.reject(new Error('no line'))
  await tap('添加图片')
  await tap('确定')
  expect(find('重新上传')).toBeTruthy()
  stubs[UPLOAD] = () => ({ status: 1, msg: '', data: '/uploads/a.jpg' })
  await tap('保存')
  expect(saved).toEqual(['/uploads/a.jpg'])
})

test('the uploader hands a single picture over as text, several as a list', async () => {
  const heard: unknown[] = []
  const form = (maxCount: string, src?: string | string[]): Component => ({
    render: () => h(PpImageUploader, { maxCount, src, onImages: (pictures: unknown) => heard.push(pictures) }),
  })
  const { stubs, wishes, restart } = await openForm(form('1'), [['x'], ['a'], ['b', 'c']])
  stubs[UPLOAD] = () => ({ status: -1, msg: '' })
  await tap('添加图片')
  expect([toastText(), heard]).toEqual(['上传图片失败', []])
  let number = 0
  stubs[UPLOAD] = () => ({ status: 1, msg: '', data: `/uploads/${++number}.jpg` })
  await tap('添加图片')
  await tap('添加图片')
  expect(toastText()).toBe('最多上传1张图，且单次上传最多9张图')
  expect(wishes).toHaveLength(2)
  await tap('删除图片')
  expect(find('确定删除图片吗')).toBeTruthy()
  await tap('确定')
  expect(heard).toEqual(['/uploads/1.jpg', ''])

  heard.length = 0
  registerPages([{ 'test/several': async () => ({ default: form('3', ['/uploads/0.jpg']) }) }], async () => ({ default: form('3') }))
  await restart('test/several')
  await tap('添加图片')
  expect(heard).toEqual([
    ['/uploads/0.jpg', '/uploads/2.jpg'],
    ['/uploads/0.jpg', '/uploads/2.jpg', '/uploads/3.jpg'],
  ])
})

test('Android explains the permission that is missing before the camera opens', async () => {
  const form: Component = { render: () => h(PictureList<string>, { modelValue: '' }) }
  let camera = false
  const { wishes } = await openForm(form, [], {
    isAllowed: async (use) => use === 'album' || camera,
    askFor: async () => ((camera = true), 'granted'),
  })
  await tap('添加图片')
  await tap('相机拍照')
  expect(find('相机权限使用说明')).toBeTruthy()
  await tap('允许')
  expect(wishes).toEqual([{ from: 'camera', count: 1, original: false }])
})

test('a long press in the viewer saves the picture to the album', async () => {
  const album: string[] = []
  await openForm({ render: () => '' }, [], {
    download: async (url) => ({ status: url.includes('gone') ? 404 : 200, file: new Blob(['x']) }),
    saveToAlbum: async (_, name) => void album.push(name),
  })
  for (const [address, told] of [
    ['/uploads/a.jpg', '保存成功'],
    ['/uploads/gone.jpg', '下载失败'],
  ] as const) {
    void previewImg(address, ['/uploads/first.jpg', address])
    await settle()
    document.querySelector('.van-image-preview__image')!.dispatchEvent(new Event('contextmenu', { bubbles: true }))
    await settle()
    await tap('保存图片')
    expect(toastText()).toBe(told)
  }
  expect(album).toEqual(['a.jpg'])
})
