// Code that is fetched when it is first needed may meet no network, or a service that has been upgraded since.
import { type Component, computed, defineComponent, h, markRaw, shallowRef, watch } from 'vue'
import { toast } from './dialogs'
import { offerRestart, wasReplaced } from './newer-app'

const FAILED = '没有打开，请检查网络后重试'

/** True from the first time that `on` is: for what is built when it is first wanted, and then stays as it was left. */
export const sinceFirst = (on: () => boolean | undefined) => computed<boolean>((before) => before || !!on())

/** For what a new page can show without at first: its first frame would wait until the request is sent. */
export const onceDrawn = (ask: () => unknown) => requestAnimationFrame(() => setTimeout(ask))

/** Tells the user why something did not arrive. */
export async function tellNotFetched(message = FAILED) {
  if (await wasReplaced()) await offerRestart()
  else toast(message)
}

/** The component, or undefined when the user has been told that it did not arrive. The next call tries again (`fetched-first`). */
export const fetchPart = (load: () => Promise<{ default: Component }>) =>
  load().then(
    (loaded) => markRaw(loaded.default),
    () => void tellNotFetched(),
  )

/**
 * A component whose code is fetched when it is first drawn. Where that fails, a sheet asks to be closed and tries again when it
 * is next shown; any other part leaves a button in its place.
 *
 *   const CollectSheet = latePart(() => import('./CollectSheet.vue'))
 */
export function latePart<C extends Component>(load: () => Promise<{ default: C }>): C {
  const part = shallowRef<Component>()
  const standIn = defineComponent({
    inheritAttrs: false,
    setup(_, { attrs, slots }) {
      const failed = shallowRef(false)
      async function fetch() {
        failed.value = false
        const fetched = part.value ?? (await fetchPart(load))
        if (fetched) part.value = fetched
        else if (typeof attrs.onClose === 'function') attrs.onClose()
        else failed.value = true
      }
      watch(
        () => attrs.show,
        (show) => show === false || fetch(),
        { immediate: true },
      )
      const retry = () => h('button', { type: 'button', class: 'btn link wide', onClick: fetch }, FAILED)
      return () => (part.value ? h(part.value, { ...attrs }, slots) : failed.value && retry())
    },
  })
  return standIn as unknown as C
}
