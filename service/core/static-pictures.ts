import { type IconName, icons } from '@/contract/icons'

const LINE = 'fill="none" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round"'

/** An icon as a picture of its own. */
const drawing = (name: IconName) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" ${LINE} stroke="#0f62d6"><path d="${icons[name]}"/></svg>`

const appIcon = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" fill="#0f62d6"/><g transform="translate(18 18) scale(2.5)" ${LINE} stroke="#fff"><path d="${icons.app}"/></g></svg>`

/** Which icon stands at which address under "/static/". */
const pictures: Record<string, IconName> = {}

/** The drawing at a "/static/..." address. */
export function staticPicture(path: string): string | undefined {
  if (path === '/static/app-icon.svg') return appIcon
  const name = pictures[path.replace('/static/', '')]
  return name && drawing(name)
}
