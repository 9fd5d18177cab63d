import { type IconName, icons } from '@/contract/icons'

const LINE = 'fill="none" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round"'

/** An icon as a picture of its own. */
const drawing = (name: IconName) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" ${LINE} stroke="#0f62d6"><path d="${icons[name]}"/></svg>`

const appIcon = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" fill="#0f62d6"/><g transform="translate(18 18) scale(2.5)" ${LINE} stroke="#fff"><path d="${icons.app}"/></g></svg>`

const GOODS_COLOURS = ['#c9852b', '#2f8f5b', '#b4483a', '#3a6fb0', '#7a5ba8', '#4d7f86']

/** The address of a drawn picture for goods that have no photograph: one character on a calm colour. */
export const goodsPicture = (sign: string) => `/static/goods/${encodeURIComponent(sign)}.svg`

function goodsDrawing(sign: string) {
  const colour = GOODS_COLOURS[(sign.codePointAt(0) ?? 0) % GOODS_COLOURS.length]
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" fill="${colour}"/><text x="48" y="65" font-size="46" font-family="sans-serif" text-anchor="middle" fill="#fff">${sign}</text></svg>`
}

/** Which icon stands at which address under "/static/". */
const pictures: Record<string, IconName> = {}

/** The drawing at a "/static/..." address. */
export function staticPicture(path: string): string | undefined {
  if (path === '/static/app-icon.svg') return appIcon
  const sign = path.match(/^\/static\/goods\/(\p{Script=Han})\.svg$/u)?.[1]
  if (sign) return goodsDrawing(sign)
  const name = pictures[path.replace('/static/', '')]
  return name && drawing(name)
}
