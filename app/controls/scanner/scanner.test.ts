import { expect, test } from 'vitest'
import { type Component, h } from 'vue'
import { type Device, replaceDevice } from '@/app/platform/device'
import { registerPages } from '@/app/platform/page-stack'
import { modalText, openApp, seen, tap, toastText } from '@/app/testing/app'
import scanCode from './scanCode.vue'

async function openPage(page: Component, phone: Partial<Device> = {}) {
  const app = await openApp()
  replaceDevice(phone)
  registerPages([{ 'test/scan': async () => ({ default: page }) }], async () => ({ default: page }))
  await app.open('test/scan')
  return app
}

test('the scanner asks for camera or album, explains the permission and hands the code over', async () => {
  const heard: string[] = []
  const scans: object[] = []
  const codes = ['6901234567892', '', undefined]
  const answers = ['refused', 'granted'] as const
  let asked = 0
  let settings = 0
  await openPage(
    { render: () => h(scanCode, { onScanCode: (text: string) => heard.push(text) }) },
    {
      system: 'android',
      isAllowed: async (use) => use === 'album' || asked === 2,
      askFor: async () => answers[asked++]!,
      openSettings: async () => void settings++,
      scan: async (wish) => (scans.push(wish), codes.shift()),
    },
  )
  await tap('扫码')
  await tap('仅相机扫码')
  expect(seen()).toContain("需要相机功能,以提供扫描服务是否允许'Tavrin'获取相机权限")
  await tap('允许')
  expect(modalText()).toBe('需要相机、相册媒体权限，请前往设置开启')
  await tap('去设置')
  expect([settings, toastText()]).toEqual([1, '准备跳转设置，请稍等'])

  await tap('扫码')
  await tap('仅相机扫码')
  await tap('允许')
  expect(scans).toEqual([{ from: 'camera', kinds: ['barCode', 'qrCode', 'datamatrix', 'pdf417'] }])
  expect(heard).toEqual(['6901234567892'])

  await tap('扫码')
  await tap('相册识别扫码')
  expect(toastText()).toBe('扫码失败,请选择正确的二维码、条码')
  await tap('扫码')
  await tap('相册识别扫码')
  expect(heard).toHaveLength(1)
})
