import type { Device } from '../device'
import { cover } from '../dialogs'

export const scan: Device['scan'] = (wish) => cover<string>(() => import('./ScannerView.vue'), wish)
