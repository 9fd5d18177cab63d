// The built app in the engine of iPhones, as Debian has it, with a service of its own.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { Builder } from 'selenium-webdriver'
import { DriverService } from 'selenium-webdriver/remote'
import { PATIENCE } from './person'
import { startService } from './service'

/** Where a finger meets the first such element that lies open, with these words. Runs in the page. */
const PLACE = `const [selector, words] = arguments
  for (const one of document.querySelectorAll(selector)) {
    if (words && one.textContent.trim() !== words) continue
    const { x, y, width, height } = one.getBoundingClientRect()
    const place = { x: Math.round(x + width / 2), y: Math.round(y + height / 2) }
    if (one.contains(document.elementFromPoint(place.x, place.y))) return place
  }`

export async function openIphone() {
  const service = await startService()
  const screen = spawn('Xvfb', ['-displayfd', '3', '-nolisten', 'tcp'], { stdio: ['ignore', 'ignore', 'ignore', 'pipe'] })
  const [display] = await once(screen.stdio[3]!, 'data')
  const driver = new DriverService.Builder('WebKitWebDriver')
    .setLoopback(true)
    .setEnvironment({ ...process.env, DISPLAY: `:${String(display).trim()}` } as Record<string, string>)
    .build()
  const phone = await new Builder()
    .usingServer(await driver.start())
    .withCapabilities({ browserName: 'MiniBrowser' })
    .build()
  await phone.manage().window().setRect({ width: 390, height: 844 })
  await phone.get(service.address)

  /** Waits until it stands still. */
  async function touch(selector: string, words = '') {
    let before = ''
    const place = await phone.wait(
      async () => {
        const now = await phone.executeScript<{ x: number; y: number } | null>(PLACE, selector, words)
        const stands = JSON.stringify(now) === before
        before = JSON.stringify(now)
        return stands ? now : undefined
      },
      PATIENCE,
      `${selector} ${words} cannot be touched`,
    )
    await phone.actions().move(place!).click().perform()
  }

  return {
    touch,
    restart: service.restart,
    async tap(...words: string[]) {
      for (const each of words) await touch('*', each)
    },
    /** Types as people do, after a tap into the field. */
    async type(field: string, text: string) {
      await touch(`[placeholder='${field}'], [aria-label='${field}']`)
      await phone.actions().sendKeys(text).perform()
    },
    async reads(text: string) {
      // The driver's own reading of a text takes so long on a busy machine that a message has gone by then.
      const shown = async () => (await phone.executeScript<string>('return document.body.innerText')).replace(/\s+/g, ' ').includes(text)
      await phone.wait(shown, PATIENCE, `${text} is not shown`)
    },
    /** by a link from elsewhere */
    async open(path: string) {
      await phone.get('about:blank')
      await phone.get(`${service.address}/#${path}`)
    },
    back: () => phone.navigate().back(),
    async close() {
      await phone.quit()
      await driver.kill()
      screen.kill()
      await service.stop()
    },
  }
}
