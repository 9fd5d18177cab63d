import { expect, test, vi } from 'vitest'
import { openApp, settle } from '@/app/testing/app'

const demos = Object.keys(import.meta.glob('../{controls,pickers,classic,areas}/**/*.demo.vue'))
const files = demos.map((file) => file.slice('../'.length, -'.demo.vue'.length))

test.each(files)('%s opens, and so does the first thing to tap in it', async (only) => {
  const errors = vi.spyOn(console, 'error')
  const warnings = vi.spyOn(console, 'warn')
  await openApp(`gallery?only=${encodeURIComponent(only)}`)
  const demo = document.querySelector<HTMLElement>(`[data-demo="${only}"]`)!
  expect(demo.childElementCount).toBeGreaterThan(1)
  demo.querySelector('button')?.click()
  await settle()
  expect([...errors.mock.calls, ...warnings.mock.calls]).toEqual([])
})
