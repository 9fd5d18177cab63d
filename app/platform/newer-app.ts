// A service that was upgraded no longer has the screens of an app that has been open since before.
import { modal } from './dialogs'
import { reach } from './line'
import { isWriting } from './writing'

const codeOf = (page: Document) => Array.from(page.querySelectorAll<HTMLScriptElement>('script[type=module]'), ({ src }) => src).join()

export async function wasReplaced(): Promise<boolean> {
  const page = (await (await reach(5000, 'GET'))?.text().catch(() => '')) ?? ''
  const present = codeOf(new DOMParser().parseFromString(page, 'text/html'))
  return !!present && present !== codeOf(document)
}

export async function offerRestart() {
  // iPhones do not ask before they load anew.
  const lost = isWriting() ? '，还没有保存的内容需要重新填写' : ''
  const { confirm } = await modal({ title: '应用已更新', content: `重新打开后即可继续使用${lost}`, confirmText: '重新打开' })
  if (confirm) location.reload()
}
