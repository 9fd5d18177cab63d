import { type IconName, icons } from '@/contract/icons'

const LINE = 'fill="none" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round"'

/** An icon as a picture of its own. */
const drawing = (name: IconName, colour = '#0f62d6') =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" ${LINE} stroke="${colour}"><path d="${icons[name]}"/></svg>`

const appIcon = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" fill="#0f62d6"/><g transform="translate(18 18) scale(2.5)" ${LINE} stroke="#fff"><path d="${icons.app}"/></g></svg>`

const GOODS_COLOURS = ['#c9852b', '#2f8f5b', '#b4483a', '#3a6fb0', '#7a5ba8', '#4d7f86']

/** The address of a drawn picture for goods that have no photograph: one character on a calm colour. */
export const goodsPicture = (sign: string) => `/static/goods/${encodeURIComponent(sign)}.svg`

function goodsDrawing(sign: string) {
  const colour = GOODS_COLOURS[(sign.codePointAt(0) ?? 0) % GOODS_COLOURS.length]
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" fill="${colour}"/><text x="48" y="65" font-size="46" font-family="sans-serif" text-anchor="middle" fill="#fff">${sign}</text></svg>`
}

/** The app's own pictures by file name, whatever folder under "/static/" an address names. */
const pictures: Record<string, IconName> = {
  // moving about and folding
  icon_fanhui: 'back',
  icon_fanhui5: 'back',
  up_san: 'up',
  up_span: 'up',
  down_san: 'down',
  customer_xiala: 'down',
  icon_zhedie2: 'minus',
  sanjiaoxing: 'folded',
  icon_sanj: 'unfolded',
  gb: 'close',
  dacha: 'close',
  recall: 'close',

  // doing
  customer_head_addbtn: 'add',
  chat_addbtn: 'add',
  activity_addimg: 'camera',
  customer_beizhubtn: 'edit',
  delect: 'trash',
  icon_score: 'trash',
  yidong: 'swap',
  saomiao2: 'scan',
  loading: 'refresh',
  radio: 'speaker',
  goods_choose: 'ticked',
  payed: 'ticked',
  paypay: 'unticked',
  activity_kehu_choose: 'ticked',
  activity_kehu_selected: 'unticked',

  // things
  icon_gift: 'gift',
  activity_bouns_bg1: 'packet',
  head: 'person',
  order_houtai_yonghu: 'person',
  order_houtai_shenhe_icon: 'approve',
  order_xiangqing_xiaoxi: 'mail',
  order_icon_weizhi: 'pin',
  address_management: 'pin',

  // modules
  'platform-notification': 'bell',
  'Business-Management': 'cart',
  'Procurement-invoicing': 'bag',
  'physical-distribution-management': 'truck',
  'financial management': 'wallet',
  'shop-decoration': 'shop',
  'Report-statistics': 'chart',
  'Message-Management': 'chat',
  'maintenance-management': 'wrench',
  'administrative-management': 'briefcase',
  'Clock-management': 'clock',
  'Advertisement-Management': 'megaphone',
  'Opening-management': 'scales',
  'distribution-management': 'network',
  'Distribution-configuration': 'gear',
  'Distribution-of-goods': 'box',
  hotel: 'bed',
  'Group-Settings-c': 'people',
  houtai_icon_maintenance: 'wrench',
  houtai_icon_permissions: 'shield',
  message_icon_3: 'approve',
  message_icon_4: 'chat',
  permissions_icon_1: 'person',
  permissions_icon_2: 'people',
  permissions_icon_3: 'history',

  // finance
  finance_icon_1: 'card',
  finance_icon_2: 'coin',
  finance_icon_3: 'undo',
  finance_icon_4: 'undo',
  'account-management': 'bank',
  'management-of-invoices': 'receipt',
  'Transaction-Details': 'list',
  'Balance-details': 'scales',
  'Merchant-recharge': 'card',
  'Details-of-reserve-funds': 'wallet',
  'List-of-handling-personnel': 'people',
  'Expense-List': 'receipt',
  'Offline-order-review': 'approve',
  'Purchase-Order-Review': 'approve',
  'Inventory-Review': 'approve',
  'Sales-Receipt-Approval': 'approve',
  'Purchase-Payment-Order': 'card',
  'Purchase-Payment-Request-Form': 'paper',
}

/** The drawing at a "/static/..." address. A picture that nobody drew is a calm blank one, never a broken mark. */
export function staticPicture(path: string): string | undefined {
  if (path === '/static/app-icon.svg') return appIcon
  const sign = path.match(/^\/static\/goods\/(\p{Script=Han})\.svg$/u)?.[1]
  if (sign) return goodsDrawing(sign)
  const name = path.match(/\/([^/]+)\.(?:png|jpe?g|gif|svg|webp)$/i)?.[1]
  if (!name) return
  return Object.hasOwn(pictures, name) ? drawing(pictures[name]!) : drawing('picture', '#93a0ad')
}
