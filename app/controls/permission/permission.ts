import { type FunctionalComponent, h } from 'vue'
import { device, type Use } from '@/app/platform/device'
import { cover, modal, toast } from '@/app/platform/dialogs'
import PermissionModal from './PermissionModal.vue'

interface Explanation {
  title: string
  content: string
  m_content?: string
}

const TEXTS: Record<Use, Explanation & { refused: string }> = {
  photo: {
    title: '相机权限使用说明',
    content: '需要相机功能,以提供拍照上传图片服务',
    m_content: "是否允许'Tavrin'获取相机权限",
    refused: '需要相机、相册媒体权限，请前往设置开启',
  },
  scan: {
    title: '相机权限使用说明',
    content: '需要相机功能,以提供扫描服务',
    m_content: "是否允许'Tavrin'获取相机权限",
    refused: '需要相机、相册媒体权限，请前往设置开启',
  },
  album: {
    title: '媒体存储权限使用说明',
    content: '访问、保存图片、视频等媒体文件',
    m_content: "是否允许'Tavrin'获取媒体存储权限",
    refused: '需要相机、相册媒体权限，请前往设置开启',
  },
  phone: {
    title: '电话权限使用说明',
    content: '需要电话权限,以提供拨打电话和管理通话服务',
    m_content: "是否允许'Tavrin'获取电话权限",
    refused: '需要电话权限，请前往设置开启',
  },
  position: {
    title: '位置权限使用说明',
    content: '用于获取你当前位置信息以进行上下班，出外勤打卡，打卡范围管理，或提供管理商品的服务。',
    refused: '请在设置中开启位置权限',
  },
}

const Explained: FunctionalComponent<Explanation, { end: (agreed: boolean) => void }> = (texts, { emit }) =>
  h(PermissionModal, { ...texts, show: true, onConfirm: () => emit('end', true), onCancel: () => emit('end', false) })
Explained.props = ['title', 'content', 'm_content']
Explained.emits = ['end']

/**
 * True when the action may go on. Android users read first what a permission is for; a refusal leads to the settings.
 * Where the phone cannot tell or ask, the action goes on and the phone decides.
 */
export async function permitted(use: Use): Promise<boolean> {
  if (device.system !== 'android') return true
  const { refused, ...texts } = TEXTS[use]
  try {
    if (await device.isAllowed(use)) return true
    for (;;) {
      if (!(await cover<boolean>(async () => ({ default: Explained }), texts))) return false
      const answer = await device.askFor(use)
      if (answer === 'granted') return true
      if (answer === 'failed') continue
      const { confirm } = await modal({ title: '权限被拒绝', content: refused, confirmText: '去设置' })
      if (!confirm) continue
      toast('准备跳转设置，请稍等', { icon: 'success' })
      await device.openSettings()
      return false
    }
  } catch {
    return true
  }
}
