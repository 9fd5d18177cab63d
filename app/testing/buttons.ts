// Taps every button of a page that needs nothing typed, each on the records as they were.
import { dialogs } from '@/app/platform/dialogs'
import { type openApp, settle, tap } from './app'

/** They open the camera, or only change the form. */
const IDLE = /扫|重置|取消|返回|筛选|^新增|^添加/
/** The first, while the form is as it was stored. */
const SAVES = /保存|提交|确定/
const buttons = () => [...document.querySelectorAll<HTMLButtonElement>('section.page button:not(:disabled)')]

const dots = () => buttons().filter((button) => button.matches('.more-actions'))

/** The captions on the page, and those behind "…" with the place of the first one that has them. */
async function captionsOf() {
  const found = new Map<string, number | undefined>()
  const keep = (caption: string, behind?: number) => found.has(caption) || found.set(caption, behind)
  for (const button of buttons()) {
    const at = dots().indexOf(button)
    if (at < 0) keep(captionOf(button))
    else {
      button.click()
      for (const name of dialogs.sheet!.request) keep(name, at)
      dialogs.sheet!.answer(-1)
      await settle()
    }
  }
  return [...found].filter(([caption]) => tells(caption)).sort(([one], [other]) => Number(SAVES.test(other)) - Number(SAVES.test(one)))
}
const captionOf = (button: HTMLElement) => (button.role === 'switch' ? '开关' : button.textContent.trim().replace(/\(\d+\)$/, ''))
/** Longer ones are rows to choose from. */
const tells = (caption: string) => caption && caption.length < 7 && !IDLE.test(caption)

/** Opens the page and taps. `tapping` runs just before each tap; what it returns hears of the caption once all has been answered. */
export async function tapEach(
  { service, requests, restart }: Awaited<ReturnType<typeof openApp>>,
  address: string,
  tapping: () => (caption: string) => unknown,
) {
  const run = (sql: string) => service.store.statement(sql).run()
  async function open() {
    await restart(address)
    dialogs.modals = []
  }
  await open()
  for (const [caption, behind] of await captionsOf()) {
    run('SAVEPOINT tap')
    const asked = requests.length
    const find = () => (behind === undefined ? buttons().find((button) => captionOf(button) === caption) : dots()[behind])
    // What stands below a list is about the rows that are ticked.
    if (!find()?.closest('article'))
      document.querySelector<HTMLElement>('section.page article [role=checkbox][aria-checked=false]')?.click()
    await settle()
    const tapped = tapping()
    find()?.click()
    if (behind !== undefined) dialogs.sheet?.answer(dialogs.sheet.request.indexOf(caption))
    await settle()
    for (let question = 0; question < 2 && dialogs.modals.length; question++) await tap(dialogs.modals[0]!.request.confirmText ?? '确定')
    tapped(caption)
    for (const step of ['ROLLBACK TO tap', 'RELEASE tap']) run(step)
    if (requests.length > asked || dialogs.modals.length || !find()) await open()
  }
}
