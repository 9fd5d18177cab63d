// Runs before all walks.
import { buildIfOld, findBrowser, hasWebKit } from '../scripts/ready.mjs'

export function setup() {
  const browser = findBrowser()
  if (!browser) throw new Error('There is no Chromium or Chrome here. CHROMIUM can name one.')
  // Vitest's would build the app as for tests, and `npm start` would go on with that.
  delete process.env.NODE_ENV
  buildIfOld()
  process.env.CHROMIUM = browser
  if (hasWebKit()) process.env.WEBKIT = 'yes'
}
