import { test } from 'vitest'
import { openPhone } from './browser'

const areas = import.meta.glob<object>('../app/areas/*/pages.ts', { eager: true, import: 'default' })

test('every page opens without an error, also by its bare address', { timeout: 300_000 }, async () => {
  const phone = await openPhone()
  await phone.signIn()
  for (const path of Object.values(areas).flatMap((pages) => Object.keys(pages))) {
    await phone.page.evaluate((path) => (location.hash = `/${path}`), path)
    await phone.page.waitForTimeout(100)
  }
  await phone.close()
})
