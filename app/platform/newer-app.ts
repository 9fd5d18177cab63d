// A service that was upgraded no longer has the screens of an app that has been open since before.
import { modal } from './dialogs'

export async function wasReplaced(): Promise<boolean> {
  const own = document.querySelector('script[type=module][src]')?.getAttribute('src')
  const page = await fetch('/', { cache: 'no-store' }).then(
    (answer) => answer.text(),
    () => '',
  )
  const present = /<script type="module"[^>]* src="(\/assets\/[^"]+)"/.exec(page)?.[1]
  return !!present && present !== own
}

export async function offerRestart() {
  const { confirm } = await modal({ title: '应用已更新', content: '重新打开后即可继续使用', confirmText: '重新打开' })
  if (confirm) location.reload()
}
