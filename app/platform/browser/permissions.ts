import type { Device } from '../device'
import { modal } from '../dialogs'

const { userAgent, maxTouchPoints } = navigator
const apple = /iPhone|iPad|iPod/.test(userAgent) || (userAgent.includes('Macintosh') && maxTouchPoints > 1)

// Only the live camera and the position are guarded here: photos and calls go through the phone's own apps.
const GUARDED = { scan: 'camera', position: 'geolocation' } as const

export const browserPermissions: Pick<Device, 'system' | 'isAllowed' | 'askFor' | 'openSettings'> = {
  system: apple ? 'ios' : userAgent.includes('Android') ? 'android' : 'other',
  async isAllowed(use) {
    // Over plain http nobody can grant them: the scanner and the position then say so themselves.
    if (!(use in GUARDED) || !window.isSecureContext) return true
    const name = GUARDED[use as keyof typeof GUARDED]
    return (await navigator.permissions.query({ name: name as PermissionName })).state === 'granted'
  },
  async askFor(use) {
    if (use === 'scan') {
      try {
        const stream = await navigator.mediaDevices.getUserMedia({ video: true })
        for (const track of stream.getTracks()) track.stop()
      } catch (error) {
        if ((error as Error).name === 'NotAllowedError') return 'refused'
        throw error
      }
    } else if (use === 'position') {
      const refused = await new Promise((resolve) =>
        navigator.geolocation.getCurrentPosition(
          () => resolve(false),
          (error) => resolve(error.code === error.PERMISSION_DENIED),
        ),
      )
      if (refused) return 'refused'
    }
    return 'granted'
  },
  async openSettings() {
    await modal({ title: '网站权限', content: '请点按地址栏旁的图标，在网站设置中允许后再试', cancel: false, confirmText: '知道了' })
  },
}
